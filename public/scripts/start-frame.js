;(function () {
  var page = document.documentElement
  var path = window.location.pathname
  var storage = window.localStorage
  var isSignedIn = storage && storage.getItem('auth_token')
  var edition = storage && storage.getItem('app_branding')
  var isInPhoneApp = window.android || window.androidBridge || (window.webkit && window.webkit.messageHandlers)

  // Whoever is signed in sees the frame of his first screen at once, in place of a blank page.
  if (isSignedIn && /^\/[\w-]*$/.test(path)) page.className = 'with-frame'
  if (isSignedIn || isInPhoneApp || !/^\/[\w-]+\/login\/?$/.test(path)) return

  // A visitor sees the logo where the sign-in will have it, unless it is that of another edition.
  if (/[?&]branding=/.test(window.location.search)) return
  if (edition && edition !== page.getAttribute('data-edition')) return
  var logo = new Image()
  logo.src = page.getAttribute('data-logo')
  page.className = 'with-logo'
  page.style.setProperty('--start-logo', 'url(' + logo.src + ')')
})()
