/*
 * Changes homeworks from the list of course 1000 and checks both what the page shows and what the
 * PUT request sends. The first test goes through the question that comes up when an edited
 * homework is closed, the second through a due date whose time zone differs from that of the
 * device.
 */
import { expect, it, vi } from 'vitest'
import { open } from '@tests/open'
import { classbookOf } from '../../../../sandbox/records/classbook'

const at = '/classbooks/2/overview/courses/details/1000/entries/homework?entity=courses'

it('changes a homework where the class has all of them, and asks before the change is lost', async () => {
  const { screen, user, platform } = await open({ template: '<RouterView />' }, { as: 'anna', at })
  await user.click((await screen.findAllByRole('button', { name: 'Hausaufgabe, Aktionen' }))[0]!)
  await user.click(await screen.findByRole('menuitem', { name: 'Bearbeiten' }))
  const task = await screen.findByRole('textbox', { name: 'Aufgabe' })
  await user.clear(task)
  await user.type(task, 'Seite 48')
  await user.click(screen.getAllByRole('button', { name: 'Schließen' })[0]!)
  // Going on must bring back the text as typed: the save below still sends `Seite 48`.
  await user.click(await screen.findByRole('button', { name: 'Weiter bearbeiten' }))
  await user.click(screen.getByRole('button', { name: 'Speichern' }))
  await screen.findByText('Seite 48')
  const change = platform.received.find(({ method, path }) => method === 'PUT' && path.includes('/homeworks/'))
  expect(change?.body).toMatchObject({ message: 'Seite 48', course_id: 1000 })
})

it('names the day on which a homework is due as the school does, also abroad', async () => {
  // Starts on another screen, so that the records can be changed before the list of homeworks asks
  // for them.
  const { screen, user, platform, router } = await open({ template: '<RouterView />' }, { as: 'anna', at: '/more' })
  // midnight where the school is, and the evening before where this device is
  for (const { versions } of classbookOf(platform).items)
    versions[0]!.fields['expires_at'] &&= '2050-05-10T00:00:00+09:00'
  await router.push(at)
  await screen.findByText('Di., 10. Mai 2050')
  await user.click(screen.getAllByRole('button', { name: 'Hausaufgabe, Aktionen' })[0]!)
  await user.click(await screen.findByRole('menuitem', { name: 'Bearbeiten' }))
  await screen.findByText('10.05.50')
  await user.type(await screen.findByRole('textbox', { name: 'Aufgabe' }), '!')
  await user.click(screen.getByRole('button', { name: 'Speichern' }))
  await vi.waitFor(() => expect(platform.received.filter(({ method }) => method === 'PUT')).toHaveLength(1))
  // Only the text was edited, so the due date must remain the same moment: midnight at +09:00 is
  // 15:00 UTC on the day before, which is 17:00 at +02:00.
  expect(platform.received.find(({ method }) => method === 'PUT')?.body).toMatchObject({
    expires_at: '2050-05-09T17:00:00+02:00',
  })
})
