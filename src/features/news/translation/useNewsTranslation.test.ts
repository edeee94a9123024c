import { expect, it } from 'vitest'
import { ref } from 'vue'
import { useNewsTranslation } from './useNewsTranslation'

it('shows the language that was chosen last, whatever answers last, from the right side', async () => {
  const answers: Record<string, () => void> = {}
  const request = (code: string) =>
    new Promise<{ data: string }>((done) => (answers[code] = () => done({ data: `text in ${code}` })))
  const { language, shown, direction } = useNewsTranslation(() => 'text', request)
  expect(shown.value).toBe('text')

  for (const code of ['FR', 'HE']) {
    language.value = code
    await expect.poll(() => answers[code]).toBeDefined()
  }
  answers['HE']!()
  await expect.poll(() => shown.value).toBe('text in HE')
  answers['FR']!()
  await new Promise((passed) => setTimeout(passed))
  expect([shown.value, direction.value]).toEqual(['text in HE', 'rtl'])

  language.value = ''
  await expect.poll(() => shown.value).toBe('text')
})

it('stays at the side where the reader has voted, and shows his vote there', async () => {
  const survey = ref('open')
  const { language, shown, showOriginal, translate } = useNewsTranslation(
    () => survey.value,
    (code) => Promise.resolve({ data: `${survey.value} in ${code}` }),
  )
  language.value = 'FR'
  await expect.poll(() => shown.value).toBe('open in FR')
  showOriginal.value = true
  survey.value = 'voted'
  await translate()
  expect(shown.value).toBe('voted')
  showOriginal.value = false
  expect(shown.value).toBe('voted in FR')

  language.value = ''
  await expect.poll(() => shown.value).toBe('voted')
  survey.value = 'ended'
  expect(shown.value).toBe('ended')
})
