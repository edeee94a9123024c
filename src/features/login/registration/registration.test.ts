/*
 * Checks the registration first through its pure functions and then through the opened app, from
 * the code of the letter to the created account. The app runs against a simulated platform:
 * `platform.person` changes its people, `platform.rules` makes chosen requests fail or answer
 * differently, and `sent` tells which requests went out. Most of these tests start with `reach`,
 * which has a code accepted and jumps to a step. Buttons and fields are found by their German
 * texts, so the language of the signed-in person matters.
 */
import { expect, it, vi } from 'vitest'
import { open } from '@tests/open'
import { AuthApi } from '@/api/AuthApi'
import * as notices from '@/core/notices/notices'
import { language } from '@/core/text/texts'
import { useUsersStore } from '@/store/session/users'
import { userRecord } from '../../../../sandbox/records/person'
import { relationsOf } from '../shared/relations'
import { useRegistrationStore } from '@/store/registration'
import { useRootStore } from '@/store/session/root'
import { summaryOf } from './summary'
import { stepsFor } from './wizard'

// it draws where there is nothing to draw on
vi.mock('canvas-confetti', () => ({ default: { create: () => () => {} } }))

/**
 * Just an outlet for the router, so what a test sees is decided by the routes and their guards.
 */
const page = { template: '<RouterView />' }

// With an address and `email` as the current step, `stepsFor` drops `username`: the first row
// becomes email, password, and index 1 is `password`. Without an address nothing is dropped, and
// index 1 is `username`.
it.each([
  [['email', 'username', 'password'], 'a@b.de', 'password'],
  [['email', 'username', 'password'], null, 'username'],
  [['email', 'password', 'confirmation'], 'a@b.de', 'password'],
])('of %j, with the address %j, asks for %s next', (steps, email, next) =>
  expect(stepsFor({ email }, steps, 'email')[1]).toBe(next),
)

it.each([
  ['f', ['MOTHER', 'OTHER']],
  ['m', ['FATHER', 'OTHER']],
  ['n', ['MOTHER', 'FATHER', 'OTHER']],
])('lets a parent with the sex %s be %j', (sex, values) =>
  expect(relationsOf(sex).map(({ value }) => value)).toEqual(values),
)

it('sums up what was entered, and a sign only where it was asked for', () => {
  // The classes stand in another order than the teacher names them below, which shows that the
  // summary follows the teacher: 5, 4 becomes "7b, 7a".
  const grades = [
    { id: 4, shortcut: '7a' },
    { id: 5, shortcut: '7b' },
  ]
  const shortcuts = { available: [{ id: 9, shortcut: 'BER' }] }
  // No class has the id 99, so it vanishes from the list. The empty list of shared classes makes
  // an empty text and therefore no row.
  const entered = {
    user: { firstname: 'Timo', lastname: 'Berg', username: 'timo', shortcut_id: 9 },
    teacherGrades: [5, 4, 99],
    teacherCoGrades: [],
  }
  // Only `steps` differs between the two calls. The id 9 stays entered in both, but "BER" appears
  // only if `shortcuts` is among the steps.
  const values = (steps: string[]) =>
    summaryOf(entered, { grades: grades as never, shortcuts, steps }).map(({ value }) => value)
  expect(values(['shortcuts', 'confirmation'])).toEqual(['Timo Berg', 'timo', 'BER', '7b, 7a'])
  expect(values(['confirmation'])).toEqual(['Timo Berg', 'timo', '7b, 7a'])
})

it('opens no step without an accepted code', async () => {
  const { router } = await open(page, { at: '/goethe/registration/password' })
  expect(router.currentRoute.value.fullPath).toBe('/goethe/login')
})

it('lets who has lost the page go back to the code of the letter', async () => {
  const { router } = await reach('credentials', 'leni23456789', {})
  await router.push('/goethe/registration/email')
  // Emptying the store stands for a reloaded page: the gathered data is gone while the history of
  // the browser remains.
  useRegistrationStore().user = null
  await router.replace('/goethe/registration/username')
  const at = () => router.currentRoute.value.name
  expect(at()).toBe('login-sign-in')
  // The polled function acts as well as reads: each attempt goes back once more. As `back`
  // finishes later, the name read is where an earlier attempt has led.
  await expect.poll(() => (router.back(), at())).toBe('register-activation-key-no-redirect')
})

it('starts with the code of the letter, keeps the entered salutation, and checks a name without the password', async () => {
  const { screen, user, router, sent } = await open(page, { at: '/goethe/register/activate/null' })
  const field = await screen.findByLabelText<HTMLInputElement>('Aktivierungscode')
  await user.click(screen.getByRole('button', { name: 'Account aktivieren' }))
  await screen.findByText('Bitte ausfüllen: Aktivierungscode')
  // The hyphen and the space belong to the test: this has to be accepted like `leni23456789`.
  await user.type(field, 'leni-2345 6789')
  await user.click(await screen.findByRole('button', { name: 'Account aktivieren' }))
  await expect.poll(() => router.currentRoute.value.name).toBe('register-intro_student_1')

  await router.push('/goethe/registration/credentials')
  expect((await screen.findByLabelText<HTMLInputElement>('Frau')).checked).toBe(true)
  await router.push('/goethe/registration/username')
  await user.type(await screen.findByLabelText('Benutzername'), 'ben')
  await user.type(await screen.findByLabelText('Benutzername wiederholen'), 'ben')
  await user.click(await screen.findByRole('button', { name: 'Weiter' }))
  // The request leaves only after the form has been validated, so the test has to wait for it
  // before it looks at its content.
  await expect.poll(() => sent('POST', '/registration/check-username').length).toBe(1)
  // Nobody typed "Leni" here. The first name came with the code, which shows that the check sends
  // the gathered user along with the new name.
  expect(sent('POST', '/registration/check-username')[0]).toMatchObject({ username: 'ben', firstname: 'Leni' })
  expect(sent('POST', '/registration/check-username')[0]).not.toHaveProperty('password')
  expect(router.currentRoute.value.name).toBe('register-username')
})

/** As if all steps before had been gone. */
async function reach(step: string, code: string, entered: object) {
  // Opening a page of the school first gives the stores an app to live in and loads the school
  // whose id the check of the code needs.
  const opened = await open(page, { at: '/goethe/register/activate/null' })
  const registration = useRegistrationStore()
  await registration.checkActivationKey({ code, school_id: useRootStore().school!.id })
  // This has to follow the check, which provides the user that is extended here. The guard of the
  // steps in turn wants an accepted code, so the push comes last.
  registration.user = { ...registration.user, ...entered }
  await opened.router.push(`/goethe/registration/${step}`)
  return opened
}

it('keeps what was typed for whoever goes back, and registers nothing of it that was not handed on', async () => {
  const { screen, user, router } = await reach('confirmation', 'leni23456789', { username: 'leni.s' })
  await user.click(await screen.findByRole('button', { name: 'ändern Benutzername' }))
  // A function and not a constant, because the step is mounted anew on the second visit and its
  // field is then another element.
  const field = () => screen.findByLabelText<HTMLInputElement>('Benutzername')
  // Typing appends to what is there: "leni.s" and "onja" make "leni.sonja". Going back must show
  // the old name in the summary, while the draft of the step keeps the longer one.
  await user.type(await field(), 'onja')
  router.back()
  await screen.findByText('leni.s')
  await user.click(screen.getByRole('button', { name: 'ändern Benutzername' }))
  expect((await field()).value).toBe('leni.sonja')
})

it('registers a daughter on the device of her mother, whose own record comes late', async () => {
  const { screen, user } = await reach('credentials', 'leni23456789', {})
  // Signing in through the API and not through the store leaves a gap: the step is already open
  // when `getSelf` fetches the record of the mother. The first name must stay that of the
  // daughter.
  const { data } = await AuthApi.postAuthLogin({ identifier: 'cora', password: 'kivo' })
  localStorage.setItem('auth_token', data.access_token)
  await useUsersStore().getSelf()
  const firstname = await screen.findByLabelText<HTMLInputElement>('Vorname')
  expect(firstname.value).toBe('Leni')
  await user.click(screen.getByRole('button', { name: 'Weiter' }))
  await user.click(await screen.findByRole('button', { name: 'Ja, stimmt' }))
  await screen.findByLabelText('E-Mail')
})

it('speaks with a mother in her language again when she leaves the letter of her daughter', async () => {
  const { screen, user, router, platform } = await open(page, {
    as: 'cora',
    at: '/goethe/register/activate/leni23456789',
  })
  // Person 20 is the daughter behind this code. Her language differs from that of her mother, so
  // the button "Next" proves that the page has switched.
  platform.person(20)!.locale = 'en'
  await user.click(await screen.findByRole('button', { name: 'Account aktivieren' }))
  await screen.findByRole('button', { name: 'Next' })
  // This address lies outside the registration, so the language has to return to that of the
  // signed-in mother.
  await router.push('/more')
  await expect.poll(() => language.value).toBe('de')
})

it('enters a teacher for no class that he shares after he has said that he shares none', async () => {
  const { screen, user } = await reach('teaching', 'timo23456789', { shortcut_id: 9000 })
  await user.click(await screen.findByRole('button', { name: 'Ich bin auch Co-Klassenlehrer/in' }))
  await user.click(screen.getByRole('combobox', { name: 'Hier bin ich Co-Klassenlehrer/in:' }))
  await user.click(await screen.findByRole('option', { name: '7b' }))
  // The class 7b has been chosen just before. Taking back the statement must also discard that
  // choice, not merely hide the field.
  await user.click(screen.getByRole('button', { name: 'Ich bin doch nicht Co-Klassenlehrer/in' }))
  await user.click(screen.getByRole('button', { name: 'Weiter' }))
  await screen.findByText('Timo Berg')
  // `queryByText` does not wait. The name has to be found first, otherwise the class would be
  // missing simply because the summary is not there yet.
  expect(screen.queryByText('7b')).toBeNull()
})

it('enters a teacher for no class who has given up his sign in the timetable', async () => {
  const { screen, user, router } = await reach('teaching', 'timo23456789', { shortcut_id: 9000 })
  await user.click(screen.getByRole('combobox', { name: 'Ich leite diese Klasse:' }))
  await user.click(await screen.findByRole('option', { name: '7b' }))
  await user.click(screen.getByRole('button', { name: 'Weiter' }))
  // Proves that the class had really been entered, without which its absence at the end would say
  // nothing.
  await screen.findByText('7b')
  await router.push('/goethe/registration/shortcuts')
  // Skipping gives up the sign 9000 that `reach` had entered. The teaching step then asks for a
  // sign first, and the class chosen earlier must not reach the summary.
  await user.click(await screen.findByRole('button', { name: 'Überspringen' }))
  await screen.findByText(/wählen Sie bitte zuerst Ihr Kürzel/)
  await user.click(screen.getByRole('button', { name: 'Weiter' }))
  await screen.findByText('Timo Berg')
  expect(screen.queryByText('7b')).toBeNull()
})

it('leads from the summary to the address for who wants one after all', async () => {
  const { screen, user, router } = await reach('confirmation', 'leni23456789', { username: 'leni.s' })
  await user.click(await screen.findByRole('button', { name: 'ändern Benutzername' }))
  await user.click(await screen.findByRole('button', { name: 'Zur Angabe der E-Mail wechseln' }))
  await expect.poll(() => router.currentRoute.value.name).toBe('register-email')
})

it('leads a parent who goes back behind his new account to his children again', async () => {
  const login = { username: 'paula.s', password: 'geheim-geheim' }
  const { screen, user, router, platform, sent } = await reach('confirmation', 'paula2345678', login)
  // From the sign-in on, the language follows the record of the parent, and the texts looked up
  // below are German.
  platform.person(22)!.locale = 'de'
  await user.click(await screen.findByRole('button', { name: 'Weiter' }))
  await screen.findByLabelText('Vorname')
  await router.push('/goethe/registration/confirmation')
  await screen.findByText('Paula Sommer')
  // The second click finds the parent signed in with the id of the registered user, so `create`
  // returns at once. That is why one registration is counted below.
  await user.click(await screen.findByRole('button', { name: 'Weiter' }))
  await screen.findByLabelText('Vorname')
  expect(sent('POST', '/registration/activationkey/register')).toHaveLength(1)
})

it('asks for the classes of a child until they come', async () => {
  const login = { username: 'paula.s', password: 'geheim-geheim' }
  const { screen, user, platform } = await reach('confirmation', 'paula2345678', login)
  platform.person(22)!.locale = 'de'
  // Two requests for the classes fail before the platform answers as usual. The test meets "Neu
  // laden" once while entering the child and once while changing it, and only there clicks it.
  platform.rules.push({ path: '/users/20/timetable/grade/available', status: 500, times: 2 })
  await user.click(await screen.findByRole('button', { name: 'Weiter' }))
  await screen.findByRole('button', { name: 'Neu laden' })
  await user.click(screen.getByRole('button', { name: 'Weiter' }))
  await user.click(await screen.findByRole('button', { name: 'ändern Leni Sommer' }))
  await user.click(await screen.findByRole('button', { name: 'Neu laden' }))
  await screen.findByText('Klasse 7b · Sie sind Mutter')
})

it('tells a parent that a child is already there, however its code is typed', async () => {
  const login = { username: 'paula.s', password: 'geheim-geheim' }
  const { screen, user, platform } = await reach('confirmation', 'paula2345678', login)
  platform.person(22)!.locale = 'de'
  // Spying again on the same function returns the existing spy with its earlier calls, so they are
  // cleared before this test counts.
  const told = vi.spyOn(notices, 'notice').mockClear()
  await user.click(await screen.findByRole('button', { name: 'Weiter' }))
  await screen.findByLabelText('Vorname')
  await user.click(screen.getByRole('button', { name: 'Weiter' }))
  await user.click(await screen.findByRole('button', { name: 'Weiteres Kind hinzufügen' }))
  // The hyphens make this differ as text from the code used before, so the child has to be
  // recognised by the id in the answer.
  await user.type(await screen.findByLabelText('Aktivierungscode'), 'leni-2345-6789')
  await user.click(screen.getByRole('button', { name: 'Code prüfen' }))
  // `toMatchObject` compares the length of arrays too: exactly one notice, and it is an error. The
  // field for the code must then still be open.
  await expect.poll(() => told.mock.calls).toMatchObject([[{ type: 'error' }]])
  await screen.findByLabelText('Aktivierungscode')
})

it('creates an account once, and asks again for the child when it did not come with the sign-in', async () => {
  const login = { username: 'paula.s', password: 'geheim-geheim' }
  const { screen, user, router, platform, sent } = await reach('confirmation', 'paula2345678', login)
  // The record is built from the real person but without children, and the request for the family
  // is refused as well. So the account exists while the child is still unknown.
  const paula = { ...userRecord(platform, platform.person(22)!), locale: 'de', childs: [] }
  platform.rules.push(
    { path: '/users/self', status: 200, body: { status: 'SUCCESS', data: paula } },
    { path: '/users/self/family', status: 400 },
  )
  // The second click falls into the running creation and must not register again, as the count
  // below confirms.
  await user.dblClick(await screen.findByRole('button', { name: 'Weiter' }))
  // While the creation runs, its leave guard refuses every change of route, so this push ends
  // where it began.
  await router.push('/goethe/registration/password')
  expect(router.currentRoute.value.name).toBe('register-confirmation')

  const again = await screen.findByRole('button', { name: 'Neu laden' })
  expect(sent('POST', '/registration/activationkey/register')).toHaveLength(1)
  // From here on the platform answers normally, and asking again brings the child without another
  // registration.
  platform.rules = []
  await user.click(again)
  expect((await screen.findByLabelText<HTMLInputElement>('Vorname')).value).toBe('Leni')
  expect(screen.queryByRole('button', { name: 'Zurück' })).toBeNull()
})

it('finds the account that was created though its answer got lost, and says so when there is none', async () => {
  const login = { username: 'leni.s', password: 'geheim-geheim' }
  const { screen, user, router, platform, sent } = await reach('confirmation', 'leni23456789', login)
  const told = vi.spyOn(notices, 'notice').mockClear()
  // Status 0 stands for a request without an answer. `create` then remembers the user and quietly
  // tries to sign him in, which fails here as there is no account yet; hence one notice and one
  // login.
  platform.rules.push({ path: '/registration/activationkey/register', status: 0, times: 2 })
  const register = await screen.findByRole('button', { name: 'Registrieren' })
  await user.click(register)
  await vi.waitFor(() => expect(told).toHaveBeenCalledTimes(1))
  await vi.waitFor(() => expect(sent('POST', '/auth/login')).toHaveLength(1))

  // Now the account is there, as if the lost request had arrived after all. The next click first
  // tries the remembered user and succeeds, so no second registration is sent.
  Object.assign(platform.person(20)!, { ...login, state: 'ACTIVE' })
  await user.click(register)
  await expect.poll(() => router.currentRoute.value.name).toBe('feed')
  expect(told).toHaveBeenCalledTimes(1)
  expect(sent('POST', '/registration/activationkey/register')).toHaveLength(1)
})

it('finds the account when the browser has sent the registration twice, and no other one with the same password', async () => {
  const login = { username: 'leni.s', password: 'geheim-geheim' }
  const { screen, user, router, platform, sent } = await reach('confirmation', 'leni23456789', login)
  const leni = platform.person(20)!
  // Somebody else has the same name and password. The registration is refused while the code is
  // still good, so `create` must give up without a login, which would open the account of the
  // other person.
  const other = Object.assign(platform.person(8)!, login)
  const told = vi.spyOn(notices, 'notice').mockClear()
  const register = await screen.findByRole('button', { name: 'Registrieren' })
  await user.click(register)
  await vi.waitFor(() => expect(told).toHaveBeenCalledOnce())
  expect(sent('POST', '/auth/login')).toEqual([])

  other.username = 'ben'
  // This time the code is used up by the account itself. The refusal then counts as a repeated
  // request, and signing in is right.
  Object.assign(leni, { ...login, state: 'ACTIVE' })
  await user.click(register)
  await expect.poll(() => router.currentRoute.value.name).toBe('feed')
  expect(useUsersStore().me?.firstname).toBe('Leni')
})

it('leads a new user whose record does not come to the sign-in, though somebody else is signed in', async () => {
  const login = { username: 'leni.s', password: 'geheim-geheim' }
  const { screen, user, router, platform } = await reach('confirmation', 'leni23456789', login)
  const { data } = await AuthApi.postAuthLogin({ identifier: 'anna', password: 'kivo' })
  localStorage.setItem('auth_token', data.access_token)
  await useUsersStore().getSelf()
  // Added only after Anna's record has been loaded, so that the failure hits the new user alone.
  platform.rules.push({ path: '/users/self', status: 500 })
  await user.click(await screen.findByRole('button', { name: 'Registrieren' }))
  await expect.poll(() => router.currentRoute.value.fullPath).toBe('/goethe/login')
  // Anna's token has to survive: the failed sign-in of the new user must neither replace nor
  // remove it.
  expect(localStorage.getItem('auth_token')).toBe(data.access_token)
})

it('leads a new user who wants a mailed code to the sign-in of his school', async () => {
  const login = { username: 'paula.s', password: 'geheim-geheim' }
  const { screen, user, router, platform } = await reach('confirmation', 'paula2345678', login)
  // With a second factor the login brings no access token. `signIn` then answers false, and
  // `createAccount` leads to the sign-in page.
  platform.person(22)!.tfa_mode = 'email'
  await user.click(await screen.findByRole('button', { name: 'Weiter' }))
  await expect.poll(() => router.currentRoute.value.fullPath).toBe('/goethe/login')
  // The school is remembered although nobody is signed in yet.
  expect([localStorage.getItem('slink'), localStorage.getItem('auth_token')]).toEqual(['goethe', null])
})
