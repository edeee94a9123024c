/*
 * Plays the activation of a school in the opened app, against a sandbox platform whose rules make
 * chosen requests fail or wait. The tests look at both ends: what the screen shows, and which
 * requests the platform got. They cover a refusal, answers that are lost, and people who must not
 * see the button at all. Rules are pushed before the click that they are meant for.
 */
import { beforeEach, expect, it, vi } from 'vitest'
import { h } from 'vue'
import { open } from '@tests/open'
import { leadsOf } from '../../../../sandbox/records/lead'
import { createSchool } from '../../../../sandbox/records/school'
import { uuid as uuidOf } from '../../../../sandbox/records/uuid'
import SchoolActivationForm from './SchoolActivationForm.vue'

/**
 * Nothing but the router's outlet, so the address alone decides what is shown.
 */
const page = { template: '<RouterView />' }
// each visit of these pages is reported
beforeEach(() => void vi.spyOn(console, 'error').mockImplementation(() => {}))

/**
 * Fills in the two choices that the lead does not bring along. They become contact_person_id and
 * school_contact_id in what is sent.
 */
async function choosePeople({ screen, user }: Pick<Awaited<ReturnType<typeof open>>, 'screen' | 'user'>) {
  for (const [field, choice] of [
    ['Account-Manager der Schule', 'Olga Roth'],
    ['CRM ID (Kontaktperson)', /Marion Thiele/],
  ] as const) {
    await user.click(await screen.findByRole('combobox', { name: field }))
    // The contact is found by a pattern, since its option shows the mail address behind the name.
    await user.click(await screen.findByText(choice))
  }
}

it('keeps what staff entered when the window closes or the platform refuses, and sends it once', async () => {
  const { screen, user, router, platform, sent } = await open(page, { as: 'olga', at: '/select-school' })
  const { uuid } = leadsOf(platform).leads[0]!
  const path = `/leads/${uuid}/activate`
  // The first try is refused with 422. The second is held back for 100 ms, which leaves time for
  // another click while it is under way.
  platform.rules.push({ path, status: 422, times: 1 }, { path, delay: 100, times: 1 })
  await router.push(`/school/info/user-type/${uuid}`)
  await user.click(await screen.findByRole('button', { name: 'Schule aktivieren' }))

  await choosePeople({ screen, user })
  await user.type(screen.getByLabelText('Kommentar'), 'Ab August')
  await user.keyboard('{Escape}')
  // The button that opens the window is pressed next, so the window has to be gone first.
  await expect.poll(() => screen.queryByLabelText('Kommentar')).toBeNull()
  await user.click(await screen.findByRole('button', { name: 'Schule aktivieren' }))
  await screen.findByDisplayValue('Ab August')
  await user.click(await screen.findByRole('button', { name: 'Aktivieren' }))
  // Waits for the refused request, so that the double click below belongs to the second try.
  await expect.poll(() => sent('POST', path)).toHaveLength(1)
  await user.dblClick(await screen.findByRole('button', { name: 'Aktivieren' }))
  await expect.poll(() => router.currentRoute.value.name).toBe('login-select-school')

  const [refused, taken, ...more] = sent('POST', path)
  expect(refused).toMatchObject({ comment: 'Ab August', contact_person_id: 12, school_contact_id: 'crm-2' })
  // Two requests in all: the second has the same content as the first, and the double click has
  // added none.
  expect([taken, more]).toEqual([refused, []])
})

it('goes on with the new school after a lost answer, and with none of the same name', async () => {
  const onActivatedLead = vi.fn()
  const { screen, user, platform, sent } = await open(() => h(SchoolActivationForm, { onActivatedLead }), {
    as: 'olga',
    at: `/school/info/user-type/${uuidOf('lead', 1)}`,
  })
  const { uuid, name } = leadsOf(platform).leads[0]!
  // A school with the name of the lead is there beforehand. Taking the first one of that name
  // would go on with the wrong school.
  platform.schools.push(createSchool(platform.nextId(), 'schiller-kassel', name, 'Kassel'))
  const path = `/leads/${uuid}/activate`
  // The first request fails before it arrives. The second arrives and creates the school, but its
  // answer is lost.
  platform.rules.push({ path, status: 504, times: 1 }, { path, status: 504, arrives: true, times: 1 })
  await choosePeople({ screen, user })
  const activate = screen.getByRole('button', { name: 'Aktivieren' })
  for (const tries of [1, 2]) {
    await user.click(activate)
    await expect.poll(() => sent('POST', path)).toHaveLength(tries)
    // The button is free again once the try is over. A click before that might not count.
    await expect.poll(() => activate.getAttribute('aria-disabled')).toBeNull()
    expect(onActivatedLead).not.toHaveBeenCalled()
    // the next time, nobody can tell whether it has arrived
    platform.rules.push({ path: '/leads', status: 503, times: 1 })
  }
  // Drops the failure that the last round has left for the search, so the third try can find the
  // new school.
  platform.rules = []
  await user.click(activate)
  // The new school was added after its namesake, so it is the last one of the platform.
  await expect
    .poll(() => onActivatedLead.mock.calls)
    .toEqual([[expect.objectContaining({ uuid: platform.schools.at(-1)!.uuid })]])
  expect(screen.queryByText('Diese Schule kennen wir nicht.')).toBeNull()
})

// Without a name, nobody is logged in.
it.each([undefined, 'anna'])('is not offered to visitors and people of schools: %s', async (as) => {
  const { screen, router, platform } = await open(page, { as, at: '/select-school' })
  await router.push(`/school/info/user-type/${leadsOf(platform).leads[0]!.uuid}`)
  // A button is also missing while the page still loads. So the lead must have been asked for, and
  // another button be there, before its absence means anything.
  await expect.poll(() => platform.received.some(({ path }) => path.startsWith('/leads/'))).toBe(true)
  await screen.findByRole('button', { name: 'Elternteil' })
  expect(screen.queryByRole('button', { name: 'Schule aktivieren' })).toBeNull()
})
