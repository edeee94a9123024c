import { expect, it } from 'vitest'
import { answersOf, rowsOf } from './answers'

const option = { id: 1, count: 1, percentage: 50 }
const question = {
  id: 1,
  uuid: 'question',
  question: 'Was wünscht ihr euch?',
  type: 'freetext',
  has_user_option: false,
  options: [
    { ...option, uuid: 'mine', name: 'Eis', is_chosen: true },
    { ...option, uuid: 'other', name: 'Ruhe', is_chosen: false },
  ],
}

it('shows the texts of others only with the results', () => {
  const names = (showResults: boolean) =>
    rowsOf(question, answersOf({ uuid: 'survey' }), false, showResults).map(({ name }) => name)
  expect(names(true)).toEqual(['Eis', 'Ruhe'])
  expect(names(false)).toEqual(['Eis'])
})
