/*
 * Checks how pushed changes reach the stored messages: a survey or conference has to land in the
 * one message that carries it, and a change to a message that was never loaded must not create a
 * row. The store is shared by the whole module, so it is emptied and filled with the same four
 * rows before each test.
 */
import { beforeEach, expect, it } from 'vitest'
import type { Conference, Survey } from '@/api/replies/chat'
import { message, updateLocally, updateMessageFromBroadcast } from './message'

beforeEach(() => {
  message.deleteAll()
  message.insert([
    { uuid: 'conference', target_type: 'conferences', target: { id: 5, uuid: 'c' } },
    { uuid: 'survey', target_type: 'surveyForm', target: { id: 5 } },
    { uuid: 'single question', target_type: 'surveys', target: { id: 6, uuid: 's' } },
    { uuid: 'text' },
  ])
})

// The pushed single question has id 5 like the stored form, but no `questions`, so its uuid 's'
// decides.
it.each([
  ['conference', 'conference', { id: 5, uuid: 'c', ended_at: '2025-01-02' }],
  ['survey', 'survey', { id: 5, uuid: 's5', questions: [] }],
  ['survey', 'single question', { id: 5, uuid: 's' }],
  ['survey', 'nothing', { id: 8 }],
] as const)('puts a pushed %s into the message that carries it: %s', (kind, carrier, pushed) => {
  updateMessageFromBroadcast(pushed as Survey | Conference, kind)
  // Filters by identity: the pushed object itself must have become the target. For 'nothing' both
  // lists are empty.
  expect(message.all().filter(({ target }) => target === pushed)).toEqual(
    message.all().filter(({ uuid }) => uuid === carrier),
  )
})

it('takes no change of a message that was never loaded', () => {
  updateLocally({ message: { uuid: 'unknown', content: 'Hallo' } })
  updateLocally({ message: { uuid: 'text', content: 'Hallo' } })
  expect([message.find('unknown'), message.find('text')?.content]).toEqual([undefined, 'Hallo'])
})
