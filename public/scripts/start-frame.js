;(function () {
  var page = document.getElementsByClassName('start-page')[0]
  var storage = window.localStorage
  var isSignedIn = storage && storage.getItem('auth_token')
  var isInPhoneApp = window.android || window.androidBridge || (window.webkit && window.webkit.messageHandlers)

  // Whoever is signed in sees the frame of his first screen at once, in place of a blank page.
  if (isSignedIn && /^\/[\w-]*$/.test(window.location.pathname)) document.body.className = 'with-frame'

  // A visitor sees the logo where the sign-in will have it, unless he wants another edition or a phone app knows which.
  var edition = storage && storage.getItem('app_branding')
  var isUsual = !edition || edition === page.getAttribute('data-edition')
  var isSignIn = /^\/[\w-]+\/login\/?$/.test(window.location.pathname) && !/[?&]branding=/.test(window.location.search)
  if (isSignIn && isUsual && !isSignedIn && !isInPhoneApp && page.getAttribute('data-logo')) {
    document.body.className = 'with-logo'
    var logo = new Image()
    logo.className = 'start-logo'
    logo.alt = ''
    logo.src = page.getAttribute('data-logo')
    page.appendChild(logo)
  }
})()
