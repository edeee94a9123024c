/*
 * Checks the store of unsent answers without a card: which texts of a question become rows, and
 * how a draft survives the page. The question has one text of the reader's own and one of somebody
 * else's.
 */
import { expect, it } from 'vitest'
import { me_id } from '@/models/people/me'
import { keepFormDraft, readFormDraft } from '@/store/formDrafts'
import { answersOf, forgetAnswers, rowsOf } from './answers'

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

it('still has the text of a page that a phone has ended, until it is sent', () => {
  me_id.value = 8
  // Has to be there before the first `answersOf` for this survey, because drafts are read only
  // when its answers are created.
  keepFormDraft('surveys', question.uuid, 'Mehr Zeit für Projekte.')
  const survey = { uuid: 'begun', questions: [question] }
  expect(answersOf(survey).ownAnswer(question)).toBe('Mehr Zeit für Projekte.')
  answersOf(survey).write(question, 'Mehr Zeit.')
  expect(readFormDraft('surveys', question.uuid)).toBe('Mehr Zeit.')
  // Drops the draft along with the answers. If it stayed, the next `answersOf` would read "Mehr
  // Zeit." back in and the question would count as answered.
  forgetAnswers(survey)
  expect(answersOf(survey).isAnswered(question)).toBe(false)
})
