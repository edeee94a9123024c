/*
 * Checks the draft functions as plain data, without a component. The cases follow a question from
 * its answer rows through validation and renumbering to the two bodies that can be sent.
 */
import { describe, expect, it } from 'vitest'
import {
  dropEmptyOptions,
  isValidQuestion,
  newQuestion,
  removeQuestion,
  startSurvey,
  surveyBody,
  writeOption,
} from './draft'

/**
 * Numbers the rows by position, so rows('a', '') has the orders 0 and 1.
 */
const rows = (...names: string[]) => names.map((name, order) => ({ name, order }))
const orders = (options: { order: number }[]) => options.map(({ order }) => order)

describe('the answers of a question', () => {
  it('have one empty row at the end, up to 20', () => {
    let options = rows('', '')
    // Each write into the last row brings a new one until order 18 adds the twentieth; the write
    // at 19 adds none.
    for (let order = 0; order < 20; order++) options = writeOption(options, order, `Antwort ${order}`)
    expect(options).toHaveLength(20)
    // Emptying row 7 leaves 19 filled rows, so there is room for a waiting row again. It gets
    // order 20, one past the highest, and not the freed 7.
    expect(dropEmptyOptions(writeOption(options, 7, '')).at(-1)).toEqual({ name: '', order: 20 })
    expect(writeOption(rows('a', ''), 1, 'b').at(-1)).toEqual({ name: '', order: 2 })
  })
  it('keep their order when others go and come', () => {
    // Rows 1 and 2 go, while row 4 stays although it is empty, because it is the last. The gap
    // between 0 and 3 is kept.
    const left = dropEmptyOptions(rows('a', '', '', 'd', ''))
    expect(orders(left)).toEqual([0, 3, 4])
    expect(orders(writeOption(left, 4, 'e'))).toEqual([0, 3, 4, 5])
    expect(dropEmptyOptions(rows('', ''))).toHaveLength(2)
  })
})

it.each([
  [true, 'two answers', { options: rows('a', 'b', '') }],
  [false, 'one answer', { options: rows('a', '') }],
  [true, 'one answer and own words', { options: rows('a', ''), has_user_option: true }],
  [true, 'free text', { type: 'freetext' }],
  [false, 'an answer too long', { options: rows('a', 'b', 'c'.repeat(512)) }],
  [false, 'a blank question', { question: '  ', options: rows('a', 'b') }],
  [false, 'a question too long', { question: 'a'.repeat(512), options: rows('a', 'b') }],
])('is a question: %s, %s', (expected, _, fields) => {
  // The fields of the case come last and replace those of a new question, whose own two rows are
  // blank. That is why 'free text' passes without any answer.
  expect(isValidQuestion({ ...newQuestion(0), question: 'Wohin?', ...fields })).toBe(expected)
})

it('numbers the questions anew when one goes', () => {
  const questions = [0, 1, 2].map(newQuestion)
  const left = removeQuestion(questions, questions[1]!.key)
  // Keys stay with their questions, while the third one moves from order 2 to 1.
  expect(left.map(({ key, order }) => [key, order])).toEqual([
    [questions[0]!.key, 0],
    [questions[2]!.key, 1],
  ])
})

it('sends what was written without blanks, in the form that the school has', () => {
  const question = { ...newQuestion(0), question: ' Wohin? ', options: rows(' Zoo ', '', 'Wald', ''), type: 'multiple' }
  const text = {
    ...newQuestion(1),
    question: 'Noch etwas?',
    options: rows('a'),
    has_user_option: true,
    type: 'freetext',
  }
  const survey = { ...startSurvey(), questions: [question, text] }
  const options = [
    { name: 'Zoo', order: 0 },
    { name: 'Wald', order: 2 },
  ]
  // Wald keeps order 2 because the blank row before it was numbered too. The free text question
  // loses its answer and its has_user_option, which do not fit its type.
  expect(surveyBody(survey, true, ['12'])).toMatchObject({
    channels: ['12'],
    questions: [
      { question: 'Wohin?', options, type: 'multiple', has_user_option: false },
      { question: 'Noch etwas?', options: [], type: 'freetext', has_user_option: false },
    ],
  })
  const single = surveyBody(survey, false, [])
  // The form for one question carries the first one only, and 'multiple' becomes
  // is_multi_answerable.
  expect(single).toMatchObject({ question: 'Wohin?', options, has_user_option: false, is_multi_answerable: true })
  expect(single).not.toHaveProperty('questions')
})
