/*
 * Opens the modal in German and in English and checks that its four points are real texts.
 */
import { expect, it } from 'vitest'
import { speak } from '@/core/text/texts'
import { open } from '@tests/open'
import SchoolYearChangeInfoModal from './SchoolYearChangeInfoModal.vue'

it.each(['de', 'en'])('explains all that a new school year changes, in the language %s', async (language) => {
  const { screen } = await open(SchoolYearChangeInfoModal, { as: 'ada' })
  await speak(language)
  const texts = screen.getAllByRole('listitem').map(({ textContent }) => textContent)
  expect(texts).toHaveLength(4)
  // These would be left over from a key without a text, or from a placeholder without a value.
  expect(texts.join(' ')).not.toMatch(/_vars|description|[{}]/)
})
