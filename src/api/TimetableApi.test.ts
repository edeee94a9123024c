/*
 * Puts a server in place that records addresses and refuses with 401, then checks where a call to
 * the timetable service goes.
 */
import { expect, it } from 'vitest'
import { connectServer } from '@/core/http/http'
import { open } from '@tests/open'
import { TimetableApi } from './TimetableApi'

it('asks the timetable service at its own address, and leaves a refusal to whoever brought the token', async () => {
  await open(() => null, { as: 'ada' })
  const asked: string[] = []
  connectServer(({ address }) => {
    asked.push(address)
    return Promise.resolve({ status: 401, headers: new Headers(), text: '' })
  })
  const reprocess = TimetableApi.putTimetableReprocessEnv({}, { headers: { Authorization: 'Bearer service' } })
  await expect(reprocess).rejects.toThrow('401')
  // Exactly one entry: a repeated request after the 401 would lengthen the list and fail here.
  expect(asked).toEqual([`${location.origin}/sandbox/timetable/reprocess`])
})
