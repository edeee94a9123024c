/*
 * Runs `getMessageType` over a table of expected type, message fields and file. The rows pin down
 * what goes first: a survey stays one even when it is withdrawn, a hint outranks its file, and a
 * withdrawn message loses its picture.
 */
import { expect, it } from 'vitest'
import { message } from '@/models/chat/message'
import { files } from '@/models/cloud/files'
import { getMessageType } from './messageType'

const photo = files.make({ type: 'image/png', meta: { has_thumbnail: true } })
/**
 * The same kind of picture without its thumbnail has to show as a file.
 */
const newPhoto = files.make({ type: 'image/png', meta: { has_thumbnail: false } })
const sheet = files.make({ type: 'application/pdf' })

// News whose target is null falls through to the type of the message, here MESSAGE.
it.each([
  ['SURVEY', { target_type: 'surveyForm', type: 'MESSAGE' }, undefined],
  ['SURVEY', { target_type: 'surveys', unset_at: '2024-05-01 10:00:00' }, undefined],
  ['NEWS', { target_type: 'news', target: { id: 1 }, type: 'MESSAGE' }, undefined],
  ['MESSAGE', { target_type: 'news', target: null, type: 'MESSAGE' }, undefined],
  ['CONFERENCE', { target_type: 'conferences' }, undefined],
  ['HINT', { type: 'HINT' }, sheet],
  ['MESSAGE', { type: null }, undefined],
  ['MESSAGE', { type: 'MESSAGE', unset_at: '2024-05-01 10:00:00' }, photo],
  ['IMAGE', { type: 'MESSAGE' }, photo],
  ['FILE', { type: 'MESSAGE' }, newPhoto],
  ['FILE', { type: 'MESSAGE' }, sheet],
  ['VOICE', { type: 'VOICE' }, sheet],
  ['KNOCK', { type: 'KNOCK' }, undefined],
])('shows a %s for %o', (type, fields, file) => {
  expect(getMessageType(message.make(fields), file)).toBe(type)
})
