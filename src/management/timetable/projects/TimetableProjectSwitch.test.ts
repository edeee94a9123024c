/*
 * Plays the creation of a school year three times against prepared answers, and counts requests
 * and complaints. The first try fails halfway, the second completes the same project, and the
 * third meets a year that the server already lists. Throughout, only one project may be posted.
 */
import { expect, it } from 'vitest'
import { h } from 'vue'
import { complaints } from '@/core/notices/notices'
import { useTimetablePlannerStore } from '@/store/timetablePlanner'
import { open } from '@tests/open'
import { suggestSchoolYearRange } from '@/models/timetable/schoolYearRange'
import TimetableProjectSwitch from './TimetableProjectSwitch.vue'

it('creates each school year once, with the data of the open one', async () => {
  const { screen, user, platform, sent } = await open(() => h(TimetableProjectSwitch, { school: { id: 3 } }), {
    as: 'ada',
  })
  // Without times the rule holds for the whole test.
  const answer = (path: string, data: unknown, times?: number) =>
    platform.rules.push({ path, status: 200, body: { status: 'SUCCESS', data, meta: {} }, ...(times && { times }) })
  const { name } = suggestSchoolYearRange()
  const versions = '/timetables/editor/versions'
  answer('/timetables/editor/current', {
    timetable_meta: [{ id: 'old', begins_at: '2001-08-01', ends_at: '2002-07-15' }],
  })
  answer('/timetables/editor/push/*', null)
  answer(versions, [{ id: 'old', name: '2001 / 2002' }])
  const planner = useTimetablePlannerStore()
  await planner.switchTimeTableEntities({ toManagement: true, school_id: 3 })

  const create = async () => {
    await user.click(await screen.findByText('2001 / 2002', { selector: 'button *' }))
    await user.click(await screen.findByText('Neues Schuljahr'))
    await user.click(await screen.findByText('Anlegen'))
  }
  // it is there already when the next step fails: another try goes on with it
  platform.rules.unshift({ path: '/timetables/editor/push/timetable_meta', status: 500, times: 1 })
  // Counted from here, since only the increase matters.
  const complained = complaints.length
  await create()
  await expect.poll(() => complaints.length).toBe(complained + 1)
  // The id comes from the request itself, so the list served from now on names the very project
  // that was posted.
  const [made] = sent('POST', versions) as [{ id: string }]
  const list = { status: 'SUCCESS', data: [{ id: 'old', name: '2001 / 2002' }, made], meta: {} }
  platform.rules.unshift({ path: versions, status: 200, body: list })
  await user.click(screen.getByText('Anlegen'))
  await expect.poll(() => sent('POST', '/timetables/editor/push/timetable_meta')).toHaveLength(2)
  // The array has to match in length too: two posts of the dates, but a single one of the project.
  expect(sent('POST', versions)).toMatchObject([{ name, copy_data_from_version: 'old' }])
  await expect.poll(() => document.querySelector('[role="dialog"]')).toBeNull()

  // a colleague has made it, of whom this window knows nothing yet
  planner.projects = planner.projects.slice(0, 1)
  const before = complaints.length
  await create()
  await expect.poll(() => complaints.length).toBe(before + 1)
  // Still the one post from the first try: the third ends in a complaint without sending another.
  expect(sent('POST', versions)).toHaveLength(1)
})
