/*
 * Plays the life of a form draft through outlivePage, which ties a form's words to the draft
 * store. A form whose scope is never stopped stands for a page that ended, a stopped one for a
 * form that was closed. The drafts' keys contain me_id, so the tests set it to sign a user in and
 * out.
 */
import { afterEach, expect, it } from 'vitest'
import { effectScope, nextTick, ref } from 'vue'
import { me_id } from '@/models/people/me'
import { forgetFormDrafts, hasFormDrafts, keepFormDraft, readFormDraft } from './formDrafts'
import { outlivePage } from './outlivePage'

/** A form with one text, as a page opens it. Only a form that closes says so: a page may end without a word. */
function openForm(stored = '') {
  const words = ref(stored)
  const scope = effectScope()
  scope.run(() => outlivePage('help', 'message', words, stored))
  return { words, close: () => scope.stop() }
}

afterEach(() => {
  forgetFormDrafts(7)
  me_id.value = null
})

it('brings back what was written when its page ended, also before the user is known, but not when its form had closed', async () => {
  me_id.value = 7
  openForm().words.value = 'Seit gestern fehlt mein Kurs.'
  // The change needs this tick while the user is still known, for keepFormDraft returns early when
  // me_id is null.
  await nextTick()
  me_id.value = null
  const next = openForm()
  expect(next.words.value).toBe('')
  me_id.value = 7
  await nextTick()
  expect(next.words.value).toBe('Seit gestern fehlt mein Kurs.')
  next.close()
  expect(openForm().words.value).toBe('')
})

it('replaces no text that somebody else has changed meanwhile', async () => {
  me_id.value = 7
  openForm('Fieber').words.value = 'Fieber, kommt am Montag wieder'
  await nextTick()
  // The draft was to replace "Fieber", so a form that finds "Grippe" stays as it is. The draft
  // itself survives that and still fits the next form.
  expect(openForm('Grippe').words.value).toBe('Grippe')
  expect(openForm('Fieber').words.value).toBe('Fieber, kommt am Montag wieder')
})

it('keeps nothing of visitors, whose device others may use', async () => {
  openForm().words.value = 'Ich kann mich nicht anmelden.'
  await nextTick()
  expect(hasFormDrafts(null)).toBe(false)
})

it('forgets what was saved in another window', () => {
  me_id.value = 7
  keepFormDraft(3, 'homework', { message: 'Seite 12' })
  const key = Object.keys(localStorage).find((name) => name.endsWith('3:homework'))!
  localStorage.removeItem(key)
  // Browsers send a storage event only to other windows, so it is dispatched by hand. Without it
  // the copy in the module's map would still answer.
  window.dispatchEvent(new StorageEvent('storage', { key, newValue: null }))
  expect(readFormDraft(3, 'homework')).toBeUndefined()
})
