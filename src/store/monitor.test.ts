/*
 * Runs the monitor store through a failed and then a successful fetch, with the token saved
 * beforehand. It checks the loading text, the layout, the lesson times handed to the `times`
 * model, and the request that went out.
 */
import { expect, it } from 'vitest'
import { times } from '@/models/timetable/times'
import { open } from '@tests/open'
import { useMonitorStore } from './monitor'

it('shows a school what its token opens, and says how far it is', async () => {
  const { platform } = await open(() => null)
  const parts = [
    { type: 'HEADER', data: {} },
    { type: 'GRADES', data: { lessons: [], times: [{ id: 1, hour: 1 }] } },
  ]
  const data = { layout: { css_classes: 'row', style: 'color: red' }, parts }
  const path = '/public/monitors/single'
  platform.rules.push({ path, status: 500, times: 1 }, { path, status: 200, body: { data, meta: {} } })
  const monitor = useMonitorStore()
  monitor.saveMonitorAuthToken('hall')
  await expect(monitor.fetchMonitorData()).rejects.toThrow()
  // The failed request stops the fetch before its next step, so the first text is still there.
  expect(monitor.loadingText).toBe('lade Basisdaten …')
  expect(await monitor.fetchMonitorData()).toEqual(parts)
  expect(monitor.monitor).toEqual({ css_class: 'row', style: 'color: red' })
  expect(times.find(1)?.shortcut).toBe(1)
  expect(platform.received.at(-1)).toMatchObject({
    path: `${path}?new_version=1`,
    headers: { authorization: 'Bearer hall' },
  })
})
