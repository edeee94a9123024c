/*
 * Drives the developer pages as a user would, and checks what the platform is sent and what the
 * browser keeps. Each test begins with `openAt`, which opens a route together with the notices and
 * adds `press` for clicks by role and name and `body` for the last school posted. Tests that wait
 * for a sign-in poll `loaded`, the pages loaded so far, since the steps before it are
 * asynchronous.
 */
import { expect, it, vi } from 'vitest'
import { h } from 'vue'
import { RouterView } from 'vue-router'
import KivoNotifications from '@/app/notices/KivoNotifications.vue'
import { loaded } from '@tests/loadPage'
import { open } from '@tests/open'
import type { SampleSchoolBody } from '@/api/SampleSchoolApi'
import { schoolSettings } from '../sample-school-seeds/schoolOptions'

// Has to run before the imports: the routes are chosen as their module loads, and would otherwise
// be an empty list.
vi.hoisted(() => vi.stubEnv('SAMPLE_SCHOOLS', 'true'))

/**
 * `generateSchool` reports a missing user through `notice`, so the notices have to be rendered
 * beside the route.
 */
const page = { render: () => [h(RouterView), h(KivoNotifications)] }

async function openAt(path: string) {
  const opened = await open(page, { at: `/sample/${path}` })
  const { screen, user, sent } = opened
  const press = async (name: string | RegExp, role = 'button') => user.click(await screen.findByRole(role, { name }))
  /** what the platform was told of the last school */
  const body = () => sent('POST', '/sample-schools').at(-1) as SampleSchoolBody
  return { ...opened, press, body }
}

it('makes a school that needs no choice, and signs in as its first user', async () => {
  const { press, body } = await openAt('build/sample-school')
  // Leftovers of an earlier session: this flag has to be gone at the end, and the other token must
  // not become the kept one.
  localStorage.setItem('keep_alive', '1')
  sessionStorage.setItem('auth_token', 'of somebody else')
  await press('Generate School')
  await expect.poll(() => loaded).toEqual(['/news'])

  const { schools, leads } = body()
  expect(Object.keys(schools.school.users)).toHaveLength(12)
  expect(schools.school).toMatchObject({
    provider: 'kivo-planner',
    type_key: 'gymnasium',
    app_branding: 'FENRA',
    locale: 'de',
    menuType: 'chat',
    state: null,
    lead: null,
    idm_provider_name: null,
  })
  // The draft holds undefined here, which has to drop out of the body, while the null values above
  // have to stay in it.
  expect(schools.school).not.toHaveProperty('calendar_events')
  // `toEqual` overlooks keys that are undefined, so settings without a value may be absent from
  // the body.
  expect(schools.school.properties).toEqual({
    'channels.messages.global_translations.enabled': 0,
    'channels.survey.multiple_questions': 1,
    basic_admin_content_moderation: 0,
    menu_type: 'chat',
    ...schoolSettings,
  })
  expect(leads).toEqual({})

  // The school is stored before the caches are deleted, and has to survive that, as the account
  // switcher needs its users.
  const kept = JSON.parse(localStorage.getItem('sampleSchoolData')!) as { users: Record<string, object> }
  expect(kept.users['admin']).toMatchObject({ access_token: localStorage.getItem('auth_token') })
  expect([localStorage.getItem('app_branding'), localStorage.getItem('keep_alive')]).toEqual(['FENRA', null])
})

it('sends what was chosen, and forgets the events of a preset with the next one', async () => {
  const { screen, user, press, body } = await openAt('build/sample-school')
  const preset = async (name: string) => {
    await press(/^Presets/)
    await press(name, 'menuitem')
  }
  await preset('BasicSchoolWithEvents')
  await press('Lead school', 'switch')
  // An emptied name falls back to the default one, which `lead1` shows below.
  await user.clear(screen.getByLabelText('Einrichtungs-Name'))
  await press('Identity provider', 'combobox')
  await press('Berliner Schulportal', 'option')
  await press('All Properties')
  const choose = async (property: string, value: string) => {
    const row = screen.getByRole('radiogroup', { name: property })
    await user.click([...row.querySelectorAll('label')].find((label) => label.textContent?.trim() === value)!)
  }
  // 'Off' sends false, whereas 'Default' leaves the property out altogether.
  await choose('Videokonferenzen freischalten', 'Off')
  await choose('FAQ aktivieren', 'Default')
  await press('Generate School')
  await expect.poll(() => loaded).toHaveLength(1)
  const { school } = body().schools
  // 62 is three times the twenty events of `calendarEventSeeds`, once as they are and twice
  // shifted, plus two holidays.
  expect(school.calendar_events).toHaveLength(62)
  expect(school).toMatchObject({ lead: 'Lead-School', idm_provider_name: 'RAZ' })
  expect(school.properties).toMatchObject({ 'channels.conferences': false, 'calendars.enabled': true })
  expect(school.properties).not.toHaveProperty(['faq.enabled'])
  expect(body().leads).toMatchObject({ lead1: { name: 'Non-Active Lead', postalcode: '56000' } })

  // Chosen on the same page without opening it anew, so the events and the lead of the first
  // preset are still in the draft.
  await preset('BasicSchool')
  await press('Generate School')
  await expect.poll(() => loaded).toHaveLength(2)
  expect(body().schools.school).not.toHaveProperty('calendar_events')
  expect(body().schools.school.lead).toBeNull()
})

it('refuses a timetable that does not know the users', async () => {
  const { screen, press, sent } = await openAt('build/sample-school')
  const refusal = 'This user and timetable selection are not allowed'
  // The timetable is still the default at place 1, which is refused only for the users at place 6.
  await press('Kita User', 'radio')
  await screen.findByText(refusal)
  await press('Generate School')
  expect(sent('POST', '/sample-schools')).toEqual([])
  await press('Kita (schoolyear changed)', 'radio')
  await press('Generate School')
  await expect.poll(() => loaded).toEqual(['/news'])
})

it('makes one of the ready schools at a click, unless it is refused or nobody lives there', async () => {
  const { screen, press, body, platform } = await openAt('school')
  localStorage.setItem('auth_token', 'mine')
  // Each rule answers one request, so the three clicks meet in turn an error, a school without
  // users, and the platform's usual answer.
  platform.rules.push(
    { path: '/sample-schools', status: 422, times: 1, body: { meta: { errors: ['Too many schools'] } } },
    {
      path: '/sample-schools',
      times: 1,
      status: 200,
      body: { data: { schools: { school: { users: {} } } }, meta: {} },
    },
  )
  await press('TurkishSchool')
  await screen.findByText('Too many schools')
  expect(localStorage.getItem('sampleSchoolData')).toBeNull()
  await press('TurkishSchool')
  await screen.findByText('User couldnt´ be found')
  // Without a user `generateSchool` returns before it sets a token or loads a page, so the present
  // sign-in stays.
  expect([localStorage.getItem('auth_token'), loaded]).toEqual(['mine', []])

  await press('TurkishSchool')
  await expect.poll(() => loaded).toEqual(['/news'])
  expect(body()).toMatchObject({ schools: { school: { locale: 'tr' } } })
  // The ready schools send no `leads` at all, unlike `bodyOf`, which sends an empty object when
  // there is no lead.
  expect(body()).not.toHaveProperty('leads')
})

it('shows what was exchanged with another system, and why it failed', async () => {
  const { screen, user, press, platform, sent } = await openAt('build/data-sync')
  platform.rules.push({ path: '/ed-fi/webhook/import', status: 500, times: 1 })
  await press('Generate School')
  await screen.findByText('"An error occurred: Request failed with status code 500"')
  await press('Generate School')
  await screen.findByText('POST /ed-fi/schools --data')
  // A successful second try has to take the error of the first one off the page.
  expect(screen.queryByText(/An error occurred/)).toBeNull()

  const fetchSchool = screen.getByRole<HTMLButtonElement>('button', { name: 'Fetch School' })
  expect(fetchSchool.disabled).toBe(true)
  // The school is asked for by its uuid, while the request shown on the page names its id.
  const { uuid, id } = platform.schools[1]!
  await user.type(screen.getByLabelText('School uuid'), `${uuid}{Enter}`)
  await screen.findByText(`GET /ed-fi/schools/${id}`)
  expect(screen.getAllByText('Response:')).toHaveLength(1)
  expect(sent('POST', '/ed-fi/webhook/export')).toEqual([{ schoolId: uuid }])
})
