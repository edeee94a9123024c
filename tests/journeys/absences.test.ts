import { expect, it } from 'vitest'
import type { Page } from 'playwright-core'
import { entryRecord } from '../../sandbox/records/classbook.ts'
import { expectErrors, expectNoBarriers, sandbox, signIn } from '../support/journey.ts'

const ANNA = 7
const CLASS_7B = 10

/** Anna's next lesson in 7b. Nobody has called its roll. */
function nextLesson() {
  const { platform } = sandbox
  const anna = platform.person(ANNA)!
  const date = new Date(new Date().setHours(0, 0, 0, 0))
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

it('calls the roll of a lesson, with a colleague beside and a line that breaks', async () => {
  const { id, meta } = nextLesson()
  const [anna, ada] = await signIn('anna', 'ada')
  const address = `/timetable/users/${ANNA}/lesson/${id}/entry/${id}/absences`
  await Promise.all([anna.goto(address), ada.goto(address)])
  await anna.locator('.absence-item').nth(5).waitFor()
  const names = await anna.locator('.absence-item .el-title').allTextContents()
  const [first, second, third] = names.map((name) => name.trim()) as [string, string, string]
  await expectNoBarriers(anna)

  await tap(anna, first).dblclick()
  await row(anna, first).getByText('Fehlt').waitFor()

  expectErrors(/ERR_INTERNET_DISCONNECTED/)
  await anna.context().setOffline(true)
  await tap(anna, second).click()
  await row(anna, second).getByText('Noch nicht gespeichert').waitFor()
  await expectNoBarriers(anna)
  await anna.context().setOffline(false)
  await row(anna, second).getByText('Fehlt').waitFor()

  await tap(ada, third).click()
  await row(ada, third).getByText('Fehlt').waitFor()

  await anna.reload()
  for (const name of [first, second, third]) await row(anna, name).getByText('Fehlt').waitFor()
  await anna.getByRole('button', { name: `${meta.students_total - 3} Schüler als anwesend bestätigen` }).click()
  await anna.getByRole('heading', { name: '3 fehlend' }).waitFor()

  // one of them comes after all
  await tap(anna, second).click()
  await anna.getByLabel('Ankunft um …').fill('1')
  await anna.getByRole('button', { name: 'Von Anfang an' }).click()
  await expectNoBarriers(anna)
  await anna.getByRole('button', { name: /Ankunft um .* bestätigen/ }).click()
  await anna.getByRole('heading', { name: '2 fehlend' }).waitFor()
  await expectNoBarriers(anna)

  await ada.reload()
  await ada.getByRole('heading', { name: '2 fehlend' }).waitFor()
})

it('brings a sick note from a mother to the school, and back what became of it', async () => {
  const [cora, anna] = await signIn('cora', 'anna')
  await cora.goto('/sicknotes/2/overview/')
  await cora.getByRole('heading', { name: 'Krankmeldung', exact: true }).waitFor()
  await expectNoBarriers(cora)
  await cora.getByRole('button', { name: 'Neue Krankmeldung' }).first().click()
  await cora.getByText('Emma Keller').click()
  await cora.getByLabel('Begründung').fill('Emma hat Fieber.')
  await expectNoBarriers(cora)
  await cora.getByRole('button', { name: 'Krankmeldung einsenden' }).dblclick()
  const note = cora.getByRole('button', { name: /Emma Keller.*Krank gemeldet/ })
  await note.waitFor()
  expect(await note.count()).toBe(1)

  await anna.goto('/sicknotes/2/overview/')
  await anna.getByRole('searchbox').fill('Emma Keller')
  await anna.getByRole('button', { name: /Emma Keller.*Krank gemeldet/ }).click()
  expect(await anna.getByLabel('Begründung').inputValue()).toBe('Emma hat Fieber.')
  await anna.getByRole('button', { name: 'Kategorie' }).click()
  await expectNoBarriers(anna)
  await anna.getByRole('button', { name: 'Krank mit Attest' }).click()
  await anna.getByRole('button', { name: 'Änderungen speichern' }).click()
  await anna.getByRole('button', { name: /Emma Keller.*Krank mit Attest/ }).waitFor()
  await anna.getByRole('button', { name: /Neue als gesehen markieren/ }).click()
  await anna.getByRole('heading', { name: /Abwesend heute/ }).waitFor()
  await expectNoBarriers(anna)
  await anna.getByRole('button', { name: /Aktionen: Emma Keller/ }).click()
  await anna.getByRole('menuitem', { name: 'Änderungsverlauf' }).click()
  const history = anna.getByRole('dialog')
  await history.getByText('Krank gemeldet').waitFor()
  await history.getByText('Krank mit Attest').waitFor()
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
  expect(await ben.getByRole('button', { name: 'Änderungen speichern' }).count()).toBe(0)
  await expectNoBarriers(ben)
})
