/*
 * Opens the status page of an upload against the sandbox platform, as staff, as an administrator
 * and for a school without a timetable. Rules pushed to the platform replace its usual answers,
 * and the polls wait until the page has caught up with them.
 */
import { expect, it } from 'vitest'
import { h, ref } from 'vue'
import { schoolYearStart } from '../../../../../sandbox/records/school'
import { uuid } from '../../../../../sandbox/records/uuid'
import { open } from '@tests/open'
import TimetableUploaderStatus from './TimetableUploaderStatus.vue'

const at = `/management/${uuid('school', 3)}/web-interface/status`

it('lets staff make another school year the present one, and everybody else only look', async () => {
  const { screen, user, platform, sent } = await open(TimetableUploaderStatus, { as: 'olga', at })
  // Asks for the rows anew at each call, because the list may be redrawn once another year is
  // active.
  const rows = () => screen.findAllByRole('listitem')
  const [first] = await rows()
  const menu = first!.querySelector('button')!
  await user.click(menu)
  await user.click(await screen.findByRole('menuitem', { name: 'Schuljahr aktivieren' }))
  // Fails the first request alone; the second click below gets the usual answer.
  platform.rules.push({ path: '/timetables/3/switch-schoolyear', status: 500, times: 1 })
  const confirm = await screen.findByRole('button', { name: 'Schuljahr aktivieren' })
  await user.click(confirm)
  await expect.poll(() => sent('POST', '/timetables/3/switch-schoolyear')).toEqual([{ schoolyear_id: 1 }])
  // after a failure the question stays
  await expect.poll(() => confirm.getAttribute('aria-disabled')).toBeNull()
  await user.click(confirm)
  await expect.poll(async () => (await rows())[0]!.textContent).toContain('Aktiv')
  await expect.poll(() => screen.queryByRole('dialog')).toBeNull()
})

it('shows an administrator what a year has brought', async () => {
  const { screen, user } = await open(TimetableUploaderStatus, { as: 'ada', at })
  // With 2026 and 2027 the button reads 2026/27, since 2027 % 100 is 27, and the dialog runs from
  // 01.08.2026 to 31.07.2027.
  const from = schoolYearStart()
  const to = schoolYearStart(1)
  await user.click(await screen.findByRole('button', { name: `Details ansehen Schuljahr ${from}/${to % 100}` }))
  const details = (await screen.findByRole('dialog')).textContent
  expect(details).toContain(`01.08.${from} - 31.07.${to}`)
  expect(details).toContain('Klassen25Kurse278')
})

it('says of a school without a timetable that nothing was uploaded', async () => {
  // Holds the page back until the rule is in place; otherwise it could read the school with its
  // timetable first.
  const begin = ref(false)
  const { screen, platform } = await open(() => begin.value && h(TimetableUploaderStatus), { as: 'ada', at })
  const data = { uuid: uuid('school', 3), timetable: null }
  platform.rules.push({ path: `/schools/${data.uuid}`, status: 200, body: { status: 'SUCCESS', data, meta: {} } })
  begin.value = true
  await screen.findByText('Stand: Noch nicht hochgeladen')
})
