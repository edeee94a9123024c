;(function () {
  var page = document.documentElement
  var path = window.location.pathname
  var storage = window.localStorage
  var isSignedIn = storage && storage.getItem('auth_token')
  var edition = storage && storage.getItem('app_branding')
  var isInPhoneApp = window.android || window.androidBridge || (window.webkit && window.webkit.messageHandlers)

  var first
  if (isSignedIn) first = { '/': 'feed', '/news': 'feed', '/channels': 'channels' }[path]
  else if (/^\/[\w-]+\/login\/?$/.test(path)) first = 'sign-in'
  // who comes back goes on to his school
  else if (path === '/') first = storage && storage.getItem('slink') ? 'sign-in' : 'start'

  // Whoever is signed in sees the frame of his first screen at once, in place of a blank page.
  if (isSignedIn && /^\/[\w-]*$/.test(path)) page.className = 'with-frame'

  // A visitor sees the logo where the first screen will have it, unless it is that of another edition.
  var isOther =
    /[?&]branding=/.test(window.location.search) || (edition && edition !== page.getAttribute('data-edition'))
  if (!isSignedIn && first && !isInPhoneApp && !isOther) {
    var logo = new Image()
    logo.src = page.getAttribute('data-logo')
    page.className = 'with-logo on-' + first
    page.style.setProperty('--start-logo', 'url(' + logo.src + ')')
  }

  // What the first screen needs comes together with the application, not after it.
  var files = JSON.parse(page.getAttribute('data-files'))
  var language = (window.navigator.language || '').slice(0, 2)
  var wanted = [first, language].concat(isSignedIn ? ['de-main', language + '-main'] : [])
  wanted.forEach(function (name) {
    ;(files[name] || []).forEach(function (file) {
      var isSheet = /css$/.test(file)
      var link = document.createElement('link')
      link.rel = isSheet ? 'preload' : 'modulepreload'
      link.as = isSheet ? 'style' : 'script'
      link.crossOrigin = ''
      link.href = '/' + file
      document.head.appendChild(link)
    })
  })
})()
