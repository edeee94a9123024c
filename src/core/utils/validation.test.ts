/*
 * Runs the installed rules through vee-validate in the text form that the forms use, first for
 * accepted and refused values, then for the messages.
 */
import { validate } from 'vee-validate'
import { beforeAll, expect, it } from 'vitest'
import { installValidation } from './validation'

beforeAll(installValidation)

// Each row is a rule, what it takes and what it refuses. '0049 12' packs to 004912, a zero with
// five digits where at least seven must follow, and '+40 1234 5678' fails because the second digit
// after the plus may not be 0.
it.each([
  ['isSameOrAfter:2024-08-01', ['2024-08-01', '2024-08-02'], ['2024-07-31', '']],
  ['isSameOrBefore:2024-08-01', ['2024-08-01', '2024-07-31'], ['2024-08-02', '']],
  ['isAfter:2024-08-01', ['2024-08-02'], ['2024-08-01', '']],
  ['isBefore:2024-08-01', ['2024-07-31'], ['2024-08-01', '']],
  ['isBefore:', ['2024-07-31'], ['']],
  ['isInSameYear:2023-08-01', ['2024-07-31'], ['2023-12-31', '']],
  ['minLengthNoSpaces:3', ['a b c'], ['a b ']],
  ['lengthNoSpaces:4', ['ab cd'], ['abc ', 'abcde']],
  ['isBase32', ['jbsw y3dp', 'MFRA===='], ['JBSW1', '']],
  ['isPhoneNumber', ['0151 2345678', '(0371) 12345', '+49 1234 5678'], ['0049', '+40 1234 5678', '0049 12', '']],
  ['date_format:HH:mm', ['08:30'], ['8:30', '25:00']],
])('%s takes %j and refuses %j', async (rule, good, bad) => {
  const accepted = async (values: string[]) =>
    Promise.all(values.map(async (value) => (await validate(value, rule)).valid))
  expect(await accepted(good)).toEqual(good.map(() => true))
  expect(await accepted(bad)).toEqual(bad.map(() => false))
})

// '70' breaks the pattern since a 0 or 5 has to stand before the last 0.
it.each([
  ['firstname', 'required', '', 'Bitte ausfüllen: Vorname'],
  ['form.lastname', 'min:2', 'X', 'Nachname: mindestens 2 Zeichen'],
  ['license', 'regex:^[0-9]*[05]0$', '70', 'Lizenzen gibt es nur in Schritten von 50, also 50, 100, 150 …'],
])('says what is wrong with %s', async (name, rules, value, message) =>
  expect((await validate(value, rules, { name })).errors).toEqual([message]),
)
