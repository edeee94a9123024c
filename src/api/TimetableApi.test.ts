import { AxiosError } from 'axios'
import { expect, it } from 'vitest'
import { http } from '@/core/http/http'
import { open } from '@tests/open'
import { TimetableApi } from './TimetableApi'

it('asks the timetable service at its own address, and leaves a refusal to whoever brought the token', async () => {
  await open(() => null, { as: 'ada' })
  const asked: string[] = []
  http.defaults.adapter = (config) => {
    asked.push(http.getUri(config))
    const refusal = { data: null, status: 401, statusText: '', headers: {}, config }
    return Promise.reject(new AxiosError('refused', undefined, config, null, refusal))
  }
  const reprocess = TimetableApi.putTimetableReprocessEnv({}, { headers: { Authorization: 'Bearer service' } })
  await expect(reprocess).rejects.toThrow('refused')
  expect(asked).toEqual([`${location.origin}/sandbox/timetable/reprocess`])
})
