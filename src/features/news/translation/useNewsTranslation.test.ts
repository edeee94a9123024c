/*
 * Calls the translation logic without a component, with requests that the tests answer themselves.
 * They cover replies in the wrong order, a change of the original while a translation is shown,
 * and a request that fails.
 */
import { expect, it } from 'vitest'
import { ref } from 'vue'
import { RequestError } from '@/core/http/requestError'
import { useNewsTranslation } from './useNewsTranslation'

it('shows the language that was chosen last, whatever answers last, from the right side', async () => {
  // Keeps the resolver of each request by language, so the test decides which one answers first.
  const answers: Record<string, () => void> = {}
  const request = (code: string) =>
    new Promise<{ data: string }>((done) => (answers[code] = () => done({ data: `text in ${code}` })))
  const { pick, shown, direction } = useNewsTranslation(() => 'text', request)
  expect(shown.value).toBe('text')

  pick('FR')
  pick('HE')
  answers['HE']!()
  await expect.poll(() => shown.value).toBe('text in HE')
  // FR was asked for before HE, so its late reply is out of date and must be ignored.
  answers['FR']!()
  // Gives the late reply time to be handled; without this pause the check could pass too early.
  await new Promise((passed) => setTimeout(passed))
  expect([shown.value, direction.value]).toEqual(['text in HE', 'rtl'])

  pick('')
  await expect.poll(() => shown.value).toBe('text')
})

it('stays at the side where the reader has voted, and shows his vote there', async () => {
  const survey = ref('open')
  const { pick, shown, showOriginal, translate } = useNewsTranslation(
    () => survey.value,
    (code) => Promise.resolve({ data: `${survey.value} in ${code}` }),
  )
  pick('FR')
  await expect.poll(() => shown.value).toBe('open in FR')
  showOriginal.value = true
  survey.value = 'voted'
  // Translates again into FR, which is still picked, but leaves the reader at the original. The
  // new text appears only when he changes sides.
  await translate()
  expect(shown.value).toBe('voted')
  showOriginal.value = false
  expect(shown.value).toBe('voted in FR')

  pick('')
  await expect.poll(() => shown.value).toBe('voted')
  survey.value = 'ended'
  // With no language picked, the original is shown directly, so its change needs no new
  // translation.
  expect(shown.value).toBe('ended')
})

it('keeps the translation of before under its own name when the next one fails, which can be picked again', async () => {
  let isBroken = false
  const { language, pick, shown, shownLanguage, direction } = useNewsTranslation(
    () => 'text',
    (code) => (isBroken ? Promise.reject(new RequestError('no answer')) : Promise.resolve({ data: `text in ${code}` })),
  )
  pick('AR')
  await expect.poll(() => shown.value).toBe('text in AR')
  isBroken = true
  pick('TR')
  // Picking sets TR at once; the failure puts AR back, so that name and text agree.
  await expect.poll(() => language.value).toBe('AR')
  expect([shown.value, shownLanguage.value, direction.value]).toEqual(['text in AR', 'AR', 'rtl'])
})
