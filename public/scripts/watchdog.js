// Offers a fresh start when the application has not started 5 seconds after its page. Written for old browsers too.
;(function () {
  function loadAgain() {
    window.location.href = '/'
  }

  function hasStorage() {
    try {
      return !!window.localStorage
    } catch (forbidden) {
      // Where storage is blocked, merely reading localStorage throws; the caught error is truthy,
      // so this answers false.
      return !forbidden
    }
  }

  function clearCacheAndReload() {
    var block = document.getElementsByClassName('before-app-starts')[0]
    if (block) block.classList.remove('active')
    var handlers = window.webkit && window.webkit.messageHandlers
    if (handlers && handlers.clearCache) handlers.clearCache.postMessage(null)

    if (!window.caches || !hasStorage()) return loadAgain()

    function restart() {
      if (window.android && window.android.reloadActivity) window.android.reloadActivity()
      else loadAgain()
    }
    // Both outcomes lead to restart, so a cache that cannot be listed or deleted still ends in a
    // reload, not in a click without effect.
    window.caches
      .keys()
      .then(function (names) {
        return Promise.all(
          names.map(function (name) {
            return window.caches.delete(name)
          }),
        )
      })
      .then(restart, restart)
  }

  window.addEventListener('load', function () {
    setTimeout(function () {
      // Looked up only now: a block that is gone from the page by this time counts as a started
      // application.
      var block = document.getElementsByClassName('before-app-starts')[0]
      if (!block) return
      block.classList.add('active')
      document.getElementById('clearCache').addEventListener('click', clearCacheAndReload)
    }, 5000)
  })
})()
