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

  // The general styles come before those of the screens, so that those win. The application waits for them.
  ;(page.getAttribute('data-styles') || '').split(' ').forEach(function (href) {
    if (!href) return
    var link = document.createElement('link')
    link.rel = 'stylesheet'
    link.className = 'general-styles'
    link.crossOrigin = ''
    link.href = href
    document.head.appendChild(link)
  })

  // The first answers of the platform come together with the application, not after it: it takes them over if it would ask
  // the same, in the same name.
  var platform = JSON.parse(page.getAttribute('data-platform'))
  var token = isSignedIn || (window.sessionStorage && window.sessionStorage.getItem('auth_token'))
  var early = (window.earlyAnswers = {})
  function ask(path, isBeta) {
    var headers = { accept: 'application/json, text/plain, */*' }
    for (var name in platform.headers) headers[name] = platform.headers[name]
    if (token) headers.authorization = 'Bearer ' + token
    if (isBeta) headers['kivo-canary-level'] = 'Beta'
    var answer = window.fetch(platform.url + path, { headers: headers, credentials: 'include' }).then(function (reply) {
      return reply.text().then(function (text) {
        asked.isHere = reply.status === 200
        return { status: reply.status, headers: reply.headers, text: text }
      })
    })
    var asked = (early[platform.url + path] = { headers: headers, answer: answer })
    return answer
  }
  function askForList(self) {
    var user = self.status === 200 && JSON.parse(self.text).data
    if (!user || !user.id) return
    var list = { feed: '/feed/news?page=1', channels: '/channels/chats?page=1&search=&limit=10' }[first]
    var isBeta = user.school && user.school.is_beta
    // a line about an author's planned news stands above all others
    if (first === 'feed' && user.can && user.can['create-news'])
      ask('/users/' + user.id + list + '&is_scheduled=true', isBeta).catch(ignore)
    if (list) return ask('/users/' + user.id + list, isBeta)
  }
  // whatever fails here, the application asks again and tells
  function ignore() {}
  var slink = first === 'sign-in' && (path === '/' ? storage.getItem('slink') : path.split('/')[1])
  if (window.fetch && path.indexOf('/monitor/') < 0) {
    if (token) ask('/users/self').then(askForList).catch(ignore)
    else if (slink) ask('/find-schools?slink=' + encodeURIComponent(slink)).catch(ignore)
  }

  // So does what the first screen needs.
  var files = JSON.parse(page.getAttribute('data-files'))
  var language = (window.navigator.language || '').slice(0, 2)
  var wanted = [first || 'others', language].concat(isSignedIn ? ['de-main', language + '-main'] : [])
  function load(name) {
    ;(files[name] || []).forEach(function (file) {
      var isSheet = /css$/.test(file)
      var link = document.createElement('link')
      link.rel = isSheet ? 'preload' : 'modulepreload'
      link.as = isSheet ? 'style' : 'script'
      link.crossOrigin = ''
      link.href = '/' + file
      document.head.appendChild(link)
    })
  }
  wanted.forEach(load)
  // On a narrow line the news themselves would hold up the application, which shows its frame without them.
  function loadNews(event) {
    if (first === 'feed' && /\/start-.*js$/.test(event.target.href)) load('news')
  }
  document.addEventListener('load', loadNews, true)
  window.addEventListener('load', function () {
    load('others')
  })
})()
