/*
 * Plays three journeys of absences in browser pages against the sandbox: the roll call of a
 * running lesson, a sick note on its way to the school and back, and the absences in the class
 * book. `nextLesson` finds the lesson from whose start the first test sets the time. Several
 * people are signed in side by side, so what one page saves is looked for on another. The steps
 * build on each other: names, counts and texts from early steps are expected again later, so their
 * order matters.
 */
import { expect, it } from 'vitest'
import type { Locator, Page } from 'playwright-core'
import { clock } from '../../sandbox/clock.ts'
import { entryRecord } from '../../sandbox/records/classbook.ts'
import { expectErrors, expectNoBarriers, sandbox, signIn, signInHere, visit } from '../support/journey.ts'

const ANNA = 7
const CLASS_7B = 10

/** Anna's next lesson in 7b. Nobody has called its roll. */
function nextLesson() {
  const { platform } = sandbox
  const anna = platform.person(ANNA)!
  // The search starts at midnight and goes on a day before it looks, so it leaves today out. If
  // the lesson is on today's weekday only, the result is seven days ahead.
  const date = new Date(new Date().setHours(0, 0, 0, 0))
  // Nothing else ends this loop, so the timetable has to hold at least one lesson that this
  // teacher gives to this class.
  for (;;) {
    date.setDate(date.getDate() + 1)
    const lesson = platform.timetable.lessons.find(
      ({ weekday, course }) =>
        weekday === date.getDay() && course.teacher_ids.includes(ANNA) && course.grade_ids.includes(CLASS_7B),
    )
    if (lesson) return entryRecord(platform, lesson, date, anna)
  }
}

const row = (page: Page, name: string) => page.locator('.absence-item').filter({ hasText: name })
const tap = (page: Page, name: string) => row(page, name).getByRole('button', { name: /als abwesend markieren/ })

it('goes with a teacher through a running lesson, with a colleague beside and a line that breaks', async () => {
  const { meta, begins_at } = nextLesson()
  // Five minutes into the lesson, so a start at 08:00 gives 08:05.
  const time = new Date(Date.parse(begins_at) + 5 * 60_000)
  // The sandbox and Anna's browser get the same time, and both before she opens the timetable.
  // With two different times the lesson could be running for one and not for the other.
  clock.move(time)
  const [anna, ada] = await signIn('anna', 'ada')
  await anna.clock.install({ time })
  await anna.goto(`/timetable/users/${ANNA}?viewType=day&daysToShow=1&startDate=${begins_at.slice(0, 10)}`)
  await anna.locator('.active-slide .timetable-cell').filter({ hasText: '7b' }).first().click()
  const lesson = anna.getByRole('dialog', { name: 'Deutsch' })
  await lesson.getByRole('button', { name: /Anwesend.*Fehlend/ }).click()
  // Index 5 is the sixth row. The names are read at once further down, without waiting, so the
  // list has to be there by now.
  await anna.locator('.absence-item').nth(5).waitFor()
  // Kept because a colleague and later a third page open the roll call straight from this address.
  const rollCall = anna.url()
  await ada.goto(rollCall)
  const names = await anna.locator('.absence-item .el-title').allTextContents()
  const [first, second, third] = names.map((name) => name.trim()) as [string, string, string]
  await expectNoBarriers(anna)

  // A double tap has to count as one: the pupil ends up absent and not present again.
  await tap(anna, first).dblclick()
  await row(anna, first).getByText('Fehlt').waitFor()

  // The browser logs this error itself when a request fails without a line, so it is announced
  // before the line is cut.
  expectErrors(/ERR_INTERNET_DISCONNECTED/)
  await anna.context().setOffline(true)
  await tap(anna, second).click()
  await row(anna, second).getByText('Noch nicht gespeichert').waitFor()
  await expectNoBarriers(anna)
  // Nobody taps again. The mark made without a line has to be saved by itself once the line is
  // back.
  await anna.context().setOffline(false)
  await row(anna, second).getByText('Fehlt').waitFor()

  await tap(ada, third).click()
  await row(ada, third).getByText('Fehlt').waitFor()

  // The third pupil was marked on the colleague's page, so Anna's page can know of it only through
  // the server.
  await anna.reload()
  for (const name of [first, second, third]) await row(anna, name).getByText('Fehlt').waitFor()
  // The button counts those who are left: with 25 pupils and 3 absent it has to say 22.
  await anna.getByRole('button', { name: `${meta.students_total - 3} Schüler als anwesend bestätigen` }).click()
  await anna.getByRole('heading', { name: '3 fehlend' }).waitFor()

  // two of them come after all, one has been there all the time
  await tap(anna, first).click()
  // Confirming an arrival turns an absence into a late one, so the count falls from 3 to 2.
  await anna.getByRole('button', { name: /Ankunft um .* bestätigen/ }).click()
  await anna.getByRole('heading', { name: '2 fehlend' }).waitFor()
  await row(anna, first).getByText('Zu spät').waitFor()
  await tap(anna, second).click()
  await anna.getByLabel('Ankunft um …').fill('1')
  await anna.getByRole('button', { name: 'Von Anfang an' }).click()
  await expectNoBarriers(anna)
  // The second pupil leaves the count as well, which falls from 2 to 1. Only the third one is
  // still absent.
  await anna.getByRole('button', { name: /Ankunft um .* bestätigen/ }).click()
  await anna.getByRole('heading', { name: '1 fehlend' }).waitFor()
  await expectNoBarriers(anna)
  await ada.reload()
  await ada.getByRole('heading', { name: '1 fehlend' }).waitFor()

  await anna.getByRole('button', { name: 'Zurück' }).click()
  // `lesson` is looked up anew at each use, so it still works after the way to the roll call and
  // back.
  await lesson.getByRole('textbox', { name: 'Themen' }).fill('Fabeln')
  // Saving without a line has to fail with a message and keep what was typed. The second click
  // saves without typing again, and the end of the test expects the same topic.
  await anna.context().setOffline(true)
  await lesson.getByRole('button', { name: 'Speichern' }).click()
  await anna
    .getByText(/Bitte erneut probieren/)
    .first()
    .waitFor()
  await anna.context().setOffline(false)
  await lesson.getByRole('button', { name: 'Speichern' }).click()
  // The button goes away once the topic is saved, which tells success from another failure.
  await lesson.getByRole('button', { name: 'Speichern' }).waitFor({ state: 'detached' })
  await lesson.getByRole('button', { name: 'Hausaufgabe hinzufügen' }).click()
  await anna.getByRole('textbox', { name: 'Aufgabe' }).fill('Eine Fabel schreiben')
  // The dialog of the lesson is still open, so the last one is that of the homework.
  await anna.getByRole('dialog').last().getByRole('button', { name: 'Speichern' }).click()
  await lesson.getByText('Eine Fabel schreiben').waitFor()

  // A third page starts from the address alone, so it shows what was saved and not what Anna's
  // screen still held.
  const other = await visit({ viewport: { width: 1280, height: 800 } })
  await signInHere(other)
  // a link to the roll call has the lesson behind it
  await other.goto(rollCall)
  const call = other.getByRole('dialog', { name: 'Schüler' })
  await call.locator('.absence-item').first().waitFor()
  await expectNoBarriers(other)
  await call.getByRole('button', { name: 'Zurück' }).click()
  const same = other.getByRole('dialog', { name: 'Deutsch' })
  // One pupil is absent at the end: with 25 in the class this reads 24 and 1.
  await same.getByRole('button', { name: `${meta.students_total - 1} Anwesend 1 Fehlend` }).waitFor()
  await same.getByText('Eine Fabel schreiben').waitFor()
  expect(await same.getByRole('textbox', { name: 'Themen' }).inputValue()).toBe('Fabeln')
})

/** Moves the end of an absence by so many days, also into the next month. */
async function moveEnd(page: Page, key: 'ArrowLeft' | 'ArrowRight', days: number) {
  await page.getByRole('dialog').getByRole('button', { name: /^Bis/ }).click()
  const picker = page.getByRole('dialog', { name: 'Datum auswählen' })
  const selected = picker.locator('[data-selected]').first()
  // until the calendar shows, it takes no focus
  const focus = async () => {
    await selected.focus()
    return selected.evaluate((day) => day === document.activeElement)
  }
  // Focus is tried again and again until the selected day really has it. Keys pressed earlier
  // would go elsewhere and leave the date as it was.
  await expect.poll(focus).toBe(true)
  // One press is one day, so two presses to the right move the end from today to the day after
  // tomorrow.
  for (let day = 0; day < days; day++) await page.keyboard.press(key)
  await page.keyboard.press('Enter')
  await expectNoBarriers(page)
  await picker.getByRole('button', { name: 'Übernehmen' }).click()
  // The caller goes on in the dialog below, so the calendar has to be gone first.
  await picker.waitFor({ state: 'detached' })
}

it('brings a sick note from a mother to the school, and back what became of it', async () => {
  const [cora, anna] = await signIn('cora', 'anna')
  await cora.goto('/sicknotes/2/overview/')
  await cora.getByRole('heading', { name: 'Krankmeldung', exact: true }).waitFor()
  await expectNoBarriers(cora)
  await cora.getByRole('button', { name: 'Neue Krankmeldung' }).first().click()
  await cora.getByText('Emma Keller').click()
  await cora.getByLabel('Begründung').fill('Emma hat Fieber.')
  await moveEnd(cora, 'ArrowRight', 2)
  await expectNoBarriers(cora)
  // Sent with a double click, the note must still exist only once, which the count below checks.
  await cora.getByRole('button', { name: 'Krankmeldung einsenden' }).dblclick()
  const note = cora.getByRole('button', { name: /Emma Keller.*Krank gemeldet/ })
  await note.waitFor()
  expect(await note.count()).toBe(1)

  // at a desk a window with a search is for typing at once, and leads back to where somebody was
  await anna.setViewportSize({ width: 1280, height: 800 })
  await anna.goto('/sicknotes/2/overview/')
  // Polls, because the focus may move only some time after the window has opened or closed.
  const hasFocus = (control: Locator) =>
    expect.poll(() => control.evaluate((element) => element === document.activeElement)).toBe(true)
  await anna
    .getByRole('button', { name: /^Abwesenheit, Aktionen/ })
    .first()
    .waitFor()
  const add = anna.getByRole('button', { name: 'Neue Krankmeldung' })
  await add.click()
  await hasFocus(anna.getByRole('dialog').getByRole('searchbox'))
  await anna.keyboard.press('Escape')
  await hasFocus(add)
  await anna.getByRole('dialog').waitFor({ state: 'detached' })

  await anna.setViewportSize({ width: 412, height: 823 })
  await anna.getByRole('searchbox').fill('Emma Keller')
  await anna.getByRole('button', { name: /Emma Keller.*Krank gemeldet/ }).click()
  expect(await anna.getByLabel('Begründung').inputValue()).toBe('Emma hat Fieber.')
  await anna.getByRole('button', { name: 'Kategorie' }).click()
  await expectNoBarriers(anna)
  await anna.getByRole('button', { name: 'Krank mit Attest' }).click()
  // The mother had moved the end two days ahead. One day back leaves it at tomorrow, as the
  // history shows further down.
  await moveEnd(anna, 'ArrowLeft', 1)
  await anna.getByRole('button', { name: 'Änderungen speichern' }).click()
  await anna.getByRole('button', { name: /Emma Keller.*Krank mit Attest/ }).waitFor()
  // Without this step the mother would not find her note marked as seen at the end.
  await anna.getByRole('button', { name: /Neue als gesehen markieren/ }).click()
  await anna.getByRole('heading', { name: /Abwesend heute/ }).waitFor()
  await expectNoBarriers(anna)
  await anna.getByRole('button', { name: /Aktionen: Emma Keller/ }).click()
  await anna.getByRole('menuitem', { name: 'Änderungsverlauf' }).click()
  const history = anna.getByRole('dialog')
  await history.getByText('Krank mit Attest').waitFor()
  // Formats the day so many days from now as the history shows it, in Berlin time wherever the
  // test runs.
  const day = (days: number) =>
    new Date(Date.now() + days * 24 * 3600e3).toLocaleDateString('de-DE', {
      day: '2-digit',
      month: '2-digit',
      year: '2-digit',
      timeZone: 'Europe/Berlin',
    })
  // The newest version comes first: the teacher's with its end tomorrow, then the mother's with
  // its end a day later. Runs of white space become one blank, since the pattern's dot does not
  // match a line break.
  expect((await history.getByRole('article').allTextContents()).map((version) => version.replace(/\s+/g, ' '))).toEqual(
    [
      expect.stringMatching(`Anna Weber.*${day(0)} Tagesbeginn.*${day(1)} Tagesende.*Krank mit Attest`),
      expect.stringMatching(`Cora Keller.*${day(0)} Tagesbeginn.*${day(2)} Tagesende.*Krank gemeldet`),
    ],
  )
  await expectNoBarriers(anna)

  await cora.reload()
  await cora.getByRole('button', { name: /Emma Keller.*Krank mit Attest.*Gesehen/ }).waitFor()
})

it('shows absences in the class book, to a pupil only his own', async () => {
  const [anna, ben] = await signIn('anna', 'ben')
  await anna.goto(`/classbooks/2/overview/grades/details/${CLASS_7B}/absences?entity=grades`)
  await anna
    .getByRole('button', { name: /Ben Keller/ })
    .first()
    .waitFor()
  await expectNoBarriers(anna)
  await anna.goto('/classbooks/2/overview/users/details/8/statistics?entity=users')
  await anna.getByText('Bisher insgesamt:').waitFor()
  await expectNoBarriers(anna)
  // The word in the text of the statistics is a button that leads to the absences themselves.
  await anna.getByRole('button', { name: 'hier' }).click()
  await anna
    .getByRole('button', { name: /Ben Keller/ })
    .first()
    .waitFor()

  await ben.goto('/classbooks/2/overview/users/details/8/absences?entity=users')
  await ben
    .getByRole('button', { name: /Ben Keller/ })
    .first()
    .click()
  await ben.getByLabel('Begründung').waitFor()
  // `count` does not wait, so the form has to be open before a missing button means anything. A
  // pupil may read the reason but finds nothing to save it with.
  expect(await ben.getByRole('button', { name: 'Änderungen speichern' }).count()).toBe(0)
  await expectNoBarriers(ben)

  await ben.keyboard.press('Escape')
  await ben.getByRole('button', { name: 'Aufgaben' }).click()
  // Waits for a first piece of homework for the same reason: on an empty page the missing actions
  // would prove nothing.
  await ben.getByText(/^Bis /).first().waitFor()
  expect(await ben.getByRole('button', { name: /Hausaufgabe, Aktionen/ }).count()).toBe(0)
  await expectNoBarriers(ben)
})
