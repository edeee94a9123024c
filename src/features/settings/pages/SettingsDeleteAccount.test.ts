/*
 * Goes through the request to delete an account: first the address for the answer, then the
 * password, then the confirmation. The long test keeps one page open through a wrong password, a
 * refused address and a held answer, so each part starts from what the one before left in the
 * form. The others cover who may enter the page and how it is left.
 */
import { expect, it, vi } from 'vitest'
import * as notices from '@/core/notices/notices'
import { users } from '@/models/people/users'
import { open } from '@tests/open'

const page = { template: '<RouterView />' }
/**
 * Notices are replaced by a spy that draws nothing, so their text is read from the recorded calls.
 */
const notice = vi.spyOn(notices, 'notice').mockImplementation(() => {})
const at = '/settings/7/delete-account'
const path = '/users/7/request-deletion'

it('asks the school once address and password are right, and says what comes next', async () => {
  const { screen, user, sent, platform, router } = await open(page, { as: 'anna', at })
  const press = async (name: string) => user.click(await screen.findByRole('button', { name }))
  await press('Weiter')
  const email = await screen.findByLabelText<HTMLInputElement>('Aktuelle E-Mail')
  expect(email.value).toBe('anna.weber@goethe.example')
  await user.clear(email)
  await user.type(email, 'anna@post.example')
  // what comes in meanwhile leaves the typing alone
  users.update(7, { phone: '1' })
  // The address now differs from the stored one, so the button stays off until it has been
  // repeated.
  const next = screen.getByRole<HTMLButtonElement>('button', { name: 'Weiter' })
  expect(next.disabled).toBe(true)
  const again = screen.getByLabelText('E-Mail wiederholen')
  await user.type(again, 'anna@pos')
  await screen.findByText('E-Mails müssen identisch sein')
  await user.type(again, 't.example')
  await expect.poll(() => next.disabled).toBe(false)

  await user.click(next)
  await user.type(await screen.findByLabelText('Ihr eigenes Passwort'), 'falsch')
  await press('Löschung bestätigen')
  await expect.poll(() => notice.mock.calls).toEqual([[{ type: 'error', text: 'Das Passwort ist falsch.' }]])
  // This refusal names a field, so its text is expected at that field and not as a notice.
  platform.rules.push({
    path,
    status: 400,
    times: 1,
    body: { data: { fields: ['deletion_email'] }, meta: { errors: ['Gesperrte Adresse'] } },
  })
  await press('Löschung bestätigen')
  await expect.poll(() => document.querySelector('.kivo-field__error')?.textContent).toBe('Gesperrte Adresse')
  await press('E-Mail-Adresse leeren')
  await press('Weiter ohne E-Mail')
  const password = await screen.findByLabelText('Ihr eigenes Passwort')
  await user.clear(password)
  await user.type(password, 'kivo')
  // The request stays open until answer() is called, which leaves time to try both ways out while
  // it runs.
  const answer = platform.hold(path)
  await press('Löschung bestätigen')
  // it is on its way, and nobody can stop it by leaving
  await press('Abbrechen')
  await router.push('/settings/7')
  answer()
  await screen.findByText('Die Löschanfrage wurde versendet.')
  // An emptied address goes out as null, not as an empty string. The earlier tries were sent to
  // the same path, hence the last one is taken.
  expect(sent('POST', path).at(-1)).toEqual({ deletion_email: null, password: 'kivo' })
  expect(router.currentRoute.value.path).toBe(at)
})

it('lets an account without an address name one without repeating it', async () => {
  const { screen, user } = await open(page, { as: 'anna', at })
  users.update(7, { email: null })
  await user.click(await screen.findByRole('button', { name: 'Weiter' }))
  await user.type(await screen.findByLabelText('E-Mail'), 'anna@post.example')
  const again = screen.getByLabelText('E-Mail wiederholen')
  const next = screen.getByRole<HTMLButtonElement>('button', { name: 'Weiter' })
  // Repeating is optional here, but a repetition that has been started must match: 'a' blocks the
  // button, and clearing it frees the button again.
  await user.type(again, 'a')
  await expect.poll(() => next.disabled).toBe(true)
  await user.clear(again)
  await expect.poll(() => next.disabled).toBe(false)
})

it.each([
  ['of somebody else', '/settings/8/delete-account', false],
  ['that is about to be deleted already', at, true],
])('asks nothing about an account %s', async (_, address, isRequested) => {
  const { router, platform } = await open(page, { as: 'anna' })
  if (isRequested) {
    platform.person(7)!.deletion_requested_at = '2025-03-10 12:00:00'
    // The mark is set in the local store as well as on the platform, so the page finds it
    // whichever of the two it reads.
    users.update(7, { meta: { ...users.find(7)!.meta, deletion_request_submitted: true } })
  }
  await router.push(address)
  await expect.poll(() => router.currentRoute.value.name).toBe('settings-user')
})

it.each(['Abbrechen', 'Zurück'])(
  'leads back to the profile by "%s", from where no way back leads here',
  async (way) => {
    const { screen, user, router } = await open(page, { as: 'anna', at: '/settings/7' })
    await router.push(at)
    await user.click(await screen.findByRole('button', { name: way }))
    await expect.poll(() => router.currentRoute.value.name).toBe('settings-user')
    // A forward entry exists only after a step back in the history. Had the button pushed the
    // profile as a new entry, the browser's back button would lead to this page again.
    expect(router.options.history.state['forward']).toBe(at)
  },
)
