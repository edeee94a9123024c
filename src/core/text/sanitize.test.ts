/*
 * Checks sanitize by its exact output: what it strips, what it passes on unchanged, how it
 * rewrites the target of links, and that additions granted to one call do not last into the next.
 */
import { expect, it } from 'vitest'
import { sanitize } from './sanitize'

// Words inside a removed form or dialog survive, while the content of a style or script goes with
// its element.
it.each([
  ['a style sheet', 'Hi<style>main{display:none}</style>', 'Hi'],
  ['a cover', '<div style="position:fixed;inset:0" class="modal show d-block">Hi</div>', '<div>Hi</div>'],
  ['a drawing beyond its frame', '<svg overflow="visible"><rect width="9999" height="9999"/></svg>Hi', 'Hi'],
  ['a window of its own', '<dialog open>Hi</dialog><p popover="auto">du</p>', 'Hi<p>du</p>'],
  ['a false sign-in', '<form id="android" action="https://evil.example"><input name="version">Hi</form>', 'Hi'],
  ['names that scripts look for', '<a id="android" name="app">Hi</a>', '<a>Hi</a>'],
  ['a script', '<img src="x" onerror="alert(1)"><script>alert(1)</script>', '<img src="x">'],
  ['a harmful address', '<a href="javascript:alert(1)">Hi</a><a href="sms:1">du</a>', '<a>Hi</a><a>du</a>'],
])('takes away %s', (_, markup, clean) => expect(sanitize(markup)).toBe(clean))

it.each([
  '<p>Hi <strong>du</strong></p><ul><li>eins</li></ul><pre><code>a &lt; b</code></pre>',
  '<a href="https://kivo.example/a?b=1#c">Seite</a><a href="/news/15">News</a><a href="mailto:a@b.c">Mail</a><a href="tel:+49">Telefon</a>',
  '<span class="font-weight-bold">wichtig</span><img src="https://kivo.example/a.png" alt="Bild" width="20">',
])('leaves alone %s', (markup) => expect(sanitize(markup)).toBe(markup))

// A named window such as "chat" is replaced like the rest: each link comes out with _blank and
// noopener, and with an icon after its words.
it.each(['_blank', 'chat', '_top'])('opens no page that could steer ours: %s', (target) => {
  const clean = sanitize(`<a href="https://kivo.example" target="${target}">Seite</a>`)
  // The lookaheads accept the two attributes in either order.
  expect(clean).toMatch(/^<a (?=.*target="_blank")(?=.*rel="noopener").*>Seite <i .*class="icon-externallink-o"/)
})

it('allows what a caller asks for, and only to him', () => {
  const article = '<p style="color: red">Hi</p><iframe src="https://film.example"></iframe>'
  // The call with additions has to come first: only then would the plain call below show that they
  // had stuck.
  expect(sanitize(article, { ADD_TAGS: ['iframe'], ADD_ATTR: ['style', 'src'] })).toBe(article)
  expect(sanitize(article)).toBe('<p>Hi</p>')
})
