/*
 * Compares plainText's output with the text expected of each markup; the first has neither < nor
 * &, so it returns before any parsing.
 */
import { expect, it } from 'vitest'
import { plainText } from './plainText'

// An escaped style element stays as words, since parsing turns it into text; a real one is removed
// with its content.
it.each([
  ['Bus um 8', 'Bus um 8'],
  ['Hi&lt;style&gt;body{display:none}&lt;/style&gt;', 'Hi<style>body{display:none}</style>'],
  ['Es gilt x&lt;y&lt;z', 'Es gilt x<y<z'],
  ['<p>Hallo <strong>alle</strong>,</p>\n<ul><li>Brot</li><li>Käse</li></ul>', 'Hallo alle, Brot Käse'],
  ['eins<br>zwei <a href="https://example.org">example.org</a>', 'eins zwei example.org'],
  ['Hi<style>body{display:none}</style><img src="x" onerror="alert(1)"><form><input value="a"></form>', 'Hi'],
])('says what %s says', (markup, text) => expect(plainText(markup)).toBe(text))
