// The older phone apps put their push token into the page, maybe before the application has started, and call this.
window.token = null
window.initialize = null

window.tokenChanged = function () {
  window.localStorage.setItem('push_token', window.token)
}
