// Whoever is signed in sees the frame of his first screen at once, in place of a blank page.
if (/^\/[\w-]*$/.test(window.location.pathname) && window.localStorage && window.localStorage.getItem('auth_token'))
  document.body.className = 'with-frame'
