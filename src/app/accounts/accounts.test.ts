/*
 * Checks switching between stored accounts by keyboard, the switcher's offer to the staff, and
 * signing in as a sample user. The keyboard tests go through openWith, which replaces selectUser
 * by a spy that does nothing and puts the accounts into the store after mounting. Key events are
 * made by hand with keyCode, which the shortcuts read.
 */
import { expect, it, vi } from 'vitest'
import type { SampleUser } from '@/api/SampleSchoolApi'
import { open } from '@tests/open'
import { useMultiUsersStore } from '@/store/session/multiUsers'
import KivoAlertModals from '../alerts/KivoAlertModals.vue'
import UserChangeModal from './UserChangeModal.vue'
import { becomeSampleUser, usersOf } from './sampleSchool'

const account = (id: number, slink = 'goethe') => ({
  id,
  uuid: `${id}`,
  authToken: `token ${id}`,
  firstname: '',
  lastname: '',
  type: 'PARENT',
  meta: { displayname: `Nr. ${id}` },
  childs: [],
  school: { slink, name: slink } as never,
})

async function openWith(...accounts: ReturnType<typeof account>[]) {
  const page = await open(KivoAlertModals, { as: 'cora', at: '/settings' })
  const store = useMultiUsersStore()
  const selectUser = vi.spyOn(store, 'selectUser').mockResolvedValue()
  // Objects list integer keys in ascending order: 40, 7 and 12 come out as 7, 12, 40, which is why
  // Alt+2 means account 12.
  store.storedUsers = Object.fromEntries(accounts.map((stored) => [stored.id, stored]))
  // the switcher comes by itself once there is something to switch
  const press = (key: string) =>
    document.dispatchEvent(new KeyboardEvent('keydown', { altKey: true, keyCode: key.charCodeAt(0) }))
  return { ...page, selectUser, press }
}

it('switches accounts by their number', async () => {
  const { selectUser, press } = await openWith(account(40), account(7), account(12))
  await expect
    .poll(() => {
      // Pressed anew at each poll, because the listener may not be there yet. Several calls can
      // pile up, so only the first is compared and the spy is cleared afterwards.
      press('2')
      return selectUser.mock.calls[0]
    })
    .toEqual([{ userId: 12 }])
  selectUser.mockClear()
  // None of these may switch: 4 is beyond the three accounts, 0 gives the index -1, and S needs a
  // staff account, which is missing here.
  for (const key of ['4', '0', 'S']) press(key)
  // on a Mac this writes a quotation mark
  const field = document.body.appendChild(document.createElement('textarea'))
  // The listener sits on the document, so without bubbling the event would not reach it and the
  // check would prove nothing.
  field.dispatchEvent(new KeyboardEvent('keydown', { altKey: true, keyCode: '2'.charCodeAt(0), bubbles: true }))
  expect(selectUser).not.toHaveBeenCalled()

  // a switch of the settings that was pressed last writes nothing
  field.outerHTML = '<input type="checkbox" data-testid="switch" />'
  // Setting outerHTML puts a new element in the page and leaves the variable with the detached
  // textarea, so the checkbox has to be looked up.
  const box = document.querySelector('[data-testid="switch"]')!
  box.dispatchEvent(new KeyboardEvent('keydown', { altKey: true, keyCode: '2'.charCodeAt(0), bubbles: true }))
  expect(selectUser).toHaveBeenCalledOnce()
})

it('lets the staff look at the school of the present user', async () => {
  const { selectUser, press } = await openWith(account(40), account(7, 'kivo'))
  await expect
    .poll(() => {
      press('A')
      return selectUser.mock.calls[0]?.[0]
    })
    .toEqual({
      userId: 7,
      path: expect.stringMatching(/^\/management\/.+\/edit-school\?showSchoolSearch=true$/) as string,
    })
})

it.each([
  ['olga', 'Umgebungen'],
  ['anna', null],
])('offers the other back ends to the staff only: %s', async (as, offer) => {
  const panel = { components: { UserChangeModal }, template: '<UserChangeModal :model-value="true" />' }
  const { screen } = await open(panel, { as })
  await screen.findByText('Accounts verwalten')
  // Without the button the chain ends in null, which is what the row for anna expects.
  expect(screen.queryByRole('button', { name: 'Umgebungen' })?.textContent?.trim() ?? null).toBe(offer)
})

const sample = (id: number, childs?: Record<string, SampleUser>): SampleUser => ({
  id,
  username: '',
  code: '',
  access_token: `token ${id}`,
  meta: { displayname: '' },
  childs,
})

it('becomes somebody of a sample school in a browser that forgets the rest', async () => {
  const school = { users: { Mutter: sample(1, { Kind: sample(2) }), Lehrer: sample(3) } }
  // Children come after all top-level users, so Kind is last although it belongs to the first
  // entry.
  expect(usersOf(school).map(([label]) => label)).toEqual(['Mutter', 'Lehrer', 'Kind'])

  localStorage.setItem('app_branding', 'QOZ')
  localStorage.setItem('multiple_users', '{}')
  await becomeSampleUser(school.users.Lehrer, school)
  // Comparing the whole storage also proves that app_branding is gone and that no entry was
  // written for the absent file_download_key.
  expect({ ...localStorage }).toEqual({
    multiple_users: '{}',
    auth_token: 'token 3',
    sampleSchoolData: JSON.stringify(school),
    // the sample school's edition may sign out of closed browsers, other than the present one
    keep_alive: expect.any(String) as string,
  })
})
