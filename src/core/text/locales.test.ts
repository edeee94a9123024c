/*
 * Checks that the first listed tag decides: it-CH is not listed, so en wins. Without any, German
 * answers.
 */
import { expect, it } from 'vitest'
import { resolveLocale } from './locales'

it.each([
  ['uk-UA', 'uk'],
  ['en-GB', 'en'],
  ['es_PE', 'es'],
  ['it-CH, en', 'en'],
  ['fr-CA, de-DE', 'de'],
  ['ru', 'de'],
  ['', 'de'],
])('speaks with a browser of "%s" in %s', (tags, language) =>
  expect(resolveLocale(tags.split(', ')).origin).toBe(language),
)
