/*
 * Checks that the switch for several questions follows the school's property, where '0' and a
 * missing value both mean off.
 */
import { expect, it } from 'vitest'
import { mySchool } from '@/models/people/me'
import { schools } from '@/models/people/schools'
import { open } from '@tests/open'
import { useMultiQuestionSurvey } from './useMultiQuestionSurvey'

it.each([
  ['1', true],
  ['0', false],
  [undefined, false],
])('follows the setting of the school: %s', async (setting, isOn) => {
  await open(() => null, { as: 'anna' })
  // Comes after open, because mySchool needs somebody signed in.
  schools.insertOrUpdate({ id: mySchool.value!.id, properties: { 'channels.survey.multiple_questions': setting } })
  expect(useMultiQuestionSurvey().isMultiQuestionSurveyEnabled.value).toBe(isOn)
})
