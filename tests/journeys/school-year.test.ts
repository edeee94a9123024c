/*
 * Takes a school through the change to its next year by three routes: with an uploaded list of
 * people, at once from a timetable that names the classes, and by looking at the age of an
 * uploaded timetable. The long journey prepares the people, derives from the same rules both the
 * list and the class expected for a person, and compares the two after the change. It then undoes
 * everything and expects the same people as before. Sandbox and browser clocks are set to the same
 * July day in the first two.
 */
import { expect, it } from 'vitest'
import type { Page } from 'playwright-core'
import { clock } from '../../sandbox/clock.ts'
import type { Person } from '../../sandbox/records/person.ts'
import { schoolYearStart } from '../../sandbox/records/school.ts'
import { sourceOf } from '../../sandbox/records/timetable-source.ts'
import { uuid } from '../../sandbox/records/uuid.ts'
import { expectErrors, expectNoBarriers, sandbox, signIn } from '../support/journey.ts'

const school = `/management/${uuid('school', 3)}`
const matching = `/management/schools/${uuid('school', 3)}/csv-import`
const save = 'Speichern und Schuljahreswechsel durchführen'
const failed = /^Das hat nicht geklappt/
const press = (page: Page, name: string) => page.getByRole('button', { name, exact: true }).click()
const year = schoolYearStart(1)
/**
 * Months count from 0, so 6 is July: the fifth, at ten o'clock.
 */
const july = new Date(year, 6, 5, 10)

/**
 * Who has no grade gets an empty name, which nextClassOf keeps apart from undefined.
 */
const classOf = ({ grade_id }: Person) => sandbox.platform.grades.find(({ id }) => id === grade_id)?.name ?? ''
/**
 * Deleted people fall out of this list by their state, so its length can be compared before and
 * after the change.
 */
const everybody = () =>
  sandbox.platform.people.filter(({ school_id, state }) => school_id === 3 && ['ACTIVE', 'PENDING'].includes(state))

/** Nobody has the name of another, but for two girls in 5a and 6c. */
function nameAll() {
  const known = new Set<string>()
  for (const person of everybody()) {
    // Adds letters until the full name is free: a second Max Berg becomes Maxa, a third Maxaa.
    // Names that occur twice would otherwise be special cases of their own in the matching.
    while (known.has(`${person.firstname} ${person.lastname}`)) person.firstname += 'a'
    known.add(`${person.firstname} ${person.lastname}`)
  }
  for (const name of ['5a', '6c']) {
    // Runs after the loop above, which would have told the two girls apart again.
    const twin = everybody().find((person) => person.id > 99 && classOf(person) === name)!
    Object.assign(twin, { firstname: 'Mila', lastname: 'Zwilling' })
  }
}

/**
 * Everybody comes into the next class, and those of 7b into two. Emma leaves, as do the last year and who has no name.
 */
function nextClassOf(person: Person): string | undefined {
  const name = classOf(person)
  // Undefined means that the person leaves, and newList writes no line for that person.
  if (person.id === 15 || name.startsWith('12') || !person.lastname) return undefined
  // Odd ids go to 8a and even ones to 8b, so the class cannot be told from the old name alone.
  if (name === '7b') return person.id % 2 ? '8a' : '8b'
  // Raises the leading number as a whole: 5a becomes 6a and 10b becomes 11b. A person without a
  // class has no number to raise, keeps the empty name and stays in the list.
  const next = name.replace(/^\d+/, (year) => String(Number(year) + 1))
  // Two classes are merged into their neighbours: 7d would become 8d and goes to 8c, 10c would
  // become 11c and goes to 11b.
  return { '8d': '8c', '11c': '11b' }[next] ?? next
}

/** There is one new girl, and Cem stands there twice. */
function newList(): string {
  const lines = everybody().flatMap((person) => {
    const grade = nextClassOf(person)
    // Parents are never in the list; what becomes of them is settled in the steps that follow.
    if (person.type === 'PARENT' || grade === undefined) return []
    const line = [person.type.toLowerCase(), grade, person.firstname, person.lastname].join(';')
    return person.id === 10 ? [line, line] : [line]
  })
  return ['type;acr;firstname;lastname', ...lines, 'student;5a;Neele;Neu'].join('\n')
}

it('takes a whole school into its next year, everybody to where he belongs, in spite of failures', async () => {
  expectErrors(/status of 503/)
  // The clock and the names have to be set before the sign-in, so that the page never sees the old
  // state.
  clock.move(july)
  nameAll()
  const [ada] = await signIn('ada')
  await ada.clock.install({ time: july })
  await ada.setViewportSize({ width: 1280, height: 800 })
  await ada.goto(`${school}/school-stats`)
  await ada.getByRole('link', { name: 'Schuljahreswechsel' }).click()
  const withList = ada.getByRole('link', { name: /^Mit einer neuen/ })
  await withList.waitFor()
  await expectNoBarriers(ada)
  await withList.click()
  await ada.getByText(`1. August ${year} - 31. Juli ${year + 1}`).waitFor()
  await expectNoBarriers(ada)
  await press(ada, 'Schuljahreswechsel konfigurieren')
  // The two girls of the same name are offered as one group with a button for each.
  const milas = ada.getByRole('group', { name: 'Mila Zwilling' })
  await milas.waitFor()
  await expectNoBarriers(ada)
  // the platform's words about the first time must not lie over the second
  for (const message of ['undone once', 'undone twice']) {
    // One of the two accounts is merged away and brought back twice, so the second round begins
    // from the state that the undo left.
    await milas.getByRole('button').last().click()
    await press(ada, 'Eltern hier zuweisen')
    await ada.getByText('1 Account wurde gelöscht').waitFor()
    await press(ada, 'Rückgängig')
    await expect.poll(() => milas.getByRole('button').count(), { message }).toBe(2)
  }
  await press(ada, 'Weiter zum Hochladen der Nutzerliste')

  await ada.getByRole('button', { name: 'Datei auswählen' }).waitFor()
  await expectNoBarriers(ada)
  // The upload is built in memory from the people as they are now, with the names given by
  // nameAll.
  const file = { name: 'Neue Liste.csv', mimeType: 'text/csv', buffer: Buffer.from(newList()) }
  await ada.locator('#upload-input').setInputFiles(file)
  await press(ada, 'Hochladen')
  await ada.getByText('Datei hochgeladen').waitFor()
  await expectNoBarriers(ada)
  await press(ada, 'Weiter zur Bestätigung von Abgängern')
  await ada.getByText(/^Aktualisiere Datenbank/).waitFor()
  await expectNoBarriers(ada)
  // Jumps the clock of the page ahead by five seconds, so its next look at the progress comes
  // without a real wait.
  await ada.clock.fastForward(5000)
  await ada.getByRole('heading', { name: /Accounts automatisch gefunden$/ }).waitFor()
  await expectNoBarriers(ada)
  await press(ada, 'Weiter zum Bearbeiten aller Sonderfälle')

  const twins = ada.getByRole('listitem').filter({ hasText: 'Mila Zwilling' })
  await ada.getByRole('heading', { name: 'Abgänger bestätigen' }).waitFor()
  await ada.getByRole('searchbox').fill('Mila')
  // both stood there before, and what is found takes their place
  await ada.getByRole('listitem').filter({ hasText: 'Nils' }).waitFor({ state: 'detached' })
  await expect.poll(() => twins.count()).toBe(2)
  await expectNoBarriers(ada)
  // The girl from 5a stands first and belongs to 6a, the one from 6c second and belongs to 7c. The
  // place picks the row and the name the entry to link.
  for (const [place, name] of ['6a', '7c'].entries()) {
    const twin = twins.nth(place)
    await twin.getByRole('button', { name: 'Vorschlag verwerfen und anders entscheiden' }).click()
    // Searches the new list for the name and takes the entry by its class, as the name alone fits
    // two.
    const link = async () => {
      await twin.getByRole('button', { name: 'Name in neuer Nutzerliste suchen' }).click()
      await ada.getByRole('combobox').fill('Mila')
      await ada.getByRole('option', { name: `Mila Zwilling ${name}` }).waitFor()
      await expectNoBarriers(ada)
      await ada.getByRole('option', { name: `Mila Zwilling ${name}` }).click()
    }
    // The detours are made for the first girl alone: closing the search with Escape has to return
    // the focus to its button, and one failed merge has to leave the row as it was, so that the
    // same link works the second time.
    if (!place) {
      const search = twin.getByRole('button', { name: 'Name in neuer Nutzerliste suchen' })
      await search.click()
      await ada.getByRole('combobox').press('Escape')
      await expect.poll(() => search.evaluate((button) => button === document.activeElement)).toBe(true)
      sandbox.platform.rules.push({ path: `${matching}/merge/*`, status: 503, times: 1 })
      await link()
      await ada.getByText(failed).waitFor()
    }
    await link()
    await twin.getByText('Manuell verknüpft').waitFor()
  }
  await press(ada, 'Eltern prüfen und weiter')
  await ada.getByRole('dialog').getByRole('button', { name: 'Eltern-Account behalten' }).first().click()
  await ada.getByRole('dialog').getByRole('button', { pressed: true }).waitFor()
  await expectNoBarriers(ada)
  await press(ada, 'Weiter zur Bestätigung neuer Nutzer')
  await ada.getByRole('listitem').filter({ hasText: 'Neele Neu' }).waitFor()
  // The doubled line for Cem must not count as a new account, so Neele is the one pupil here.
  expect(await ada.getByRole('listitem').filter({ hasText: 'Neuer Account' }).count()).toBe(1)
  await expectNoBarriers(ada)
  await press(ada, 'Weiter zur Zusammenfassung')

  const before = everybody()
  // The expected classes are worked out before saving, because nextClassOf reads the current class
  // and would go a year too far afterwards. Teachers are among them too.
  const pupils = before.filter(({ type }) => type !== 'PARENT').map((person) => [person, nextClassOf(person)] as const)
  // The headings begin with their number, and parseInt stops at the first character that is not a
  // digit.
  const count = async (name: RegExp) => parseInt((await ada.getByRole('heading', { name }).textContent())!, 10)
  const created = await count(/erstellt$/)
  const deleted = await count(/gelöscht$/)
  await expectNoBarriers(ada)
  const overloaded = { meta: { errors: ['Gerade ist zu viel los.'] } }
  // The answer carries a message of its own, which has to reach the page in place of a general
  // one.
  sandbox.platform.rules.push({ path: `${matching}/save`, status: 503, body: overloaded, times: 1 })
  await press(ada, save)
  await ada.getByText('Gerade ist zu viel los.').waitFor()
  // A save that was refused must leave everybody as they were.
  expect(everybody()).toHaveLength(before.length)

  // she goes on another day
  await ada.goto(`${school}/users-compare/schoolyear-change/introduction`)
  await ada.getByText('Datei hochgeladen').waitFor()
  await ada.goto(`${school}/users-compare/schoolyear-change/summary`)
  await press(ada, save)
  await ada.getByRole('heading', { name: 'Sie haben es geschafft!' }).waitFor()
  await expectNoBarriers(ada)

  // Neele and a parent
  expect([created, everybody().length]).toEqual([2, before.length - deleted + created])
  // Who left is DELETED and counts as undefined, the same value nextClassOf gave. The first name
  // stands on both sides so that a failure says whom it concerns.
  for (const [person, name] of pupils)
    expect([person.firstname, person.state === 'DELETED' ? undefined : classOf(person)]).toEqual([
      person.firstname,
      name,
    ])
  await press(ada, 'zurücksetzen')
  await ada.getByText(/^Der nächste Schuljahreswechsel/).waitFor()
  await expectNoBarriers(ada)
  await press(ada, 'Rückgängig machen')
  await ada.getByRole('dialog').getByRole('button', { name: 'Rückgängig machen' }).click()
  // The button is waited for until it can be pressed again, which is when the undo is through.
  await ada.getByRole('button', { name: 'Schuljahreswechsel konfigurieren', disabled: false }).waitFor()
  // The ids have to match in order as well: those who left are back, and Neele and the new parent
  // are gone.
  expect(everybody().map(({ id }) => id)).toEqual(before.map(({ id }) => id))
})

it('takes a school into its next year at once when its timetable names the new classes', async () => {
  clock.move(july)
  // The provider has to be set before the page is opened, as it decides that the address below
  // leads to the instant change.
  sourceOf(sandbox.platform, 3).provider = 'fenra'
  const [ada] = await signIn('ada')
  await ada.clock.install({ time: july })
  // This visit puts the statistics into the history, which is where the back button has to end up.
  await ada.goto(`${school}/school-stats`)
  await ada.goto(`${school}/school-year-change-validation`)
  await ada.waitForURL('**/instant-school-year-change')
  await expectNoBarriers(ada)
  await press(ada, 'Wechsel durchführen')
  await expectNoBarriers(ada)
  await press(ada, 'Wechsel jetzt durchführen')
  await ada.getByRole('heading', { name: 'Wechsel erfolgreich durchgeführt' }).waitFor()
  await expectNoBarriers(ada)
  await press(ada, 'Fertig')
  // The year shown has moved on to the one that begins in August.
  await ada.getByText(`Aktuelles Schuljahr: ${year}/${year + 1}`).waitFor()
  await expectNoBarriers(ada)
  // nothing on the way here stays behind the back button
  await ada.goBack()
  await ada.waitForURL('**/school-stats')
})

it('shows how old the timetable is that a school has uploaded', async () => {
  const [hugo] = await signIn('hugo')
  await hugo.goto(`/management/${uuid('school', 5)}/web-interface/status`)
  // The age is given in words relative to today, so the test needs no fixed date.
  await hugo.getByText('Von gestern').waitFor()
  await expectNoBarriers(hugo)
  await hugo
    .getByRole('button', { name: /^Details/ })
    .first()
    .click()
  await hugo.getByRole('dialog').waitFor()
  await expectNoBarriers(hugo)
})
