/*
 * Plays the change of school year in the opened app: choosing where classes and pupils go, then
 * confirming. The change takes two requests, first the one that moves the pupils, then the one
 * that switches the year. Most of the care goes to what happens between them, since pupils who
 * were moved must not be moved again. The helpers of openMoves press and choose by the texts on
 * the screen.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { RouterView } from 'vue-router'
import { complaints } from '@/core/notices/notices'
import { open } from '@tests/open'
import { gradeId } from '../../../../../sandbox/records/grade'
import { schoolYearStart } from '../../../../../sandbox/records/school'
import { uuid } from '../../../../../sandbox/records/uuid'

// Months count from zero, so this is the 5th of July at ten. Without fake timers, Vitest changes
// just the date, and the waiting below goes on in real time.
beforeEach(() => void vi.setSystemTime(new Date(schoolYearStart(1), 6, 5, 10)))
afterEach(() => void vi.useRealTimers())

const moving = '/timetables/3/upgrade-grades'
const switching = '/timetables/3/switch-schoolyear'

async function openMoves() {
  const opened = await open(RouterView, { as: 'ada', at: `/management/${uuid('school', 3)}/grade-upgrade` })
  const { screen, user } = opened
  // The classes are there from here on, which lets edit look for its row without waiting.
  await screen.findByText('7d', { selector: '.name' })
  const press = async (name: string) => user.click(await screen.findByText(name, { selector: 'button' }))
  const choose = async (who: string, target: string) => {
    await user.click(await screen.findByLabelText(who, { selector: 'button' }))
    await user.click(await screen.findByText(target, { selector: '[role=option]' }))
  }
  /** Opens the pupils of a class. */
  const edit = async (grade: string) => {
    const row = screen.getByText(grade, { selector: '.name' }).closest('li')!
    await user.click(row.querySelector<HTMLElement>('.edit button')!)
  }
  return { ...opened, press, choose, edit }
}

it('goes on after a failure without moving anybody twice, also after the page was left', async () => {
  const { screen, router, press, choose, platform, sent } = await openMoves()
  await choose('Klasse: 7d', '8c')
  // everybody moves, but nobody hears of it
  platform.rules.push({ path: moving, status: 504, arrives: true, times: 1 })
  // The switch fails once, after the pupils have moved.
  platform.rules.push({ path: switching, status: 503, times: 1 })
  await press('Wechsel durchführen')
  // The first press moves the pupils. The second has to notice that they have moved, and goes on
  // to the switch.
  for (const path of [moving, switching]) {
    await press('Wechsel jetzt durchführen')
    await expect.poll(() => sent('POST', path).length).toBeGreaterThan(0)
  }
  await screen.findByText('Alle sind schon in ihren neuen Klassen')

  const { fullPath } = router.currentRoute.value
  await router.push({ name: 'school-stats' })
  // Coming back builds the page anew, so it cannot rely on what it held before.
  await router.push(fullPath)
  await screen.findByText('Alle sind schon in ihren neuen Klassen')
  // This failure has no limit: the change has to show as done even if the user cannot be loaded
  // again.
  platform.rules.push({ path: '/users/self*', status: 503 })
  await press('Wechsel durchführen')
  await press('Fertig')
  await screen.findByText('Der Schuljahreswechsel ist schon erledigt.')
  // The pupils were moved once. The switch was sent twice, as its first try had failed.
  expect([sent('POST', moving), sent('POST', switching)].map(({ length }) => length)).toEqual([1, 2])
})

it('shows that the change is done when a colleague was faster', async () => {
  const { screen, press, choose, platform } = await openMoves()
  await choose('Klasse: 7d', '8c')
  await press('Wechsel durchführen')
  // Changes the platform behind the back of the page, which still believes in the old year.
  platform.schools.find(({ id }) => id === 3)!.active_year_id = 3
  await press('Wechsel jetzt durchführen')
  await screen.findByText('Der Schuljahreswechsel ist schon erledigt.')
})

it('wants an answer for every class, and a second look at a suggestion that nobody touched', async () => {
  const { screen, user, router, platform, press, choose, edit } = await openMoves()
  // Other tests may have left complaints, so what counts is the difference.
  const before = complaints.length
  await press('Wechsel durchführen')
  expect(complaints).toHaveLength(before + 1)
  // without the class that has no successor
  for (const pupil of platform.people) if (pupil.grade_id === gradeId('7d')) pupil.grade_id = gradeId('7c')
  const { fullPath } = router.currentRoute.value
  await router.push({ name: 'school-stats' })
  // The pupils were changed on the platform, and the page learns of it by being opened again.
  await router.push(fullPath)
  await screen.findByText('7c', { selector: '.name' })
  await press('Wechsel durchführen')
  await press('Trotzdem fortfahren')
  await screen.findByText('Wechsel prüfen')
  await press('Abbrechen')

  await edit('7b')
  const all = await screen.findAllByLabelText(/ (Keller|Yilmaz)$/, { selector: 'button' })
  expect(all.length).toBeGreaterThan(1)
  // One pupil leaves the common way, which divides the class.
  await choose('Ben Keller', '8a')
  // impatiently
  await user.dblClick(document.querySelector('.editor-modal .btn-close')!)
  await press('Weiter bearbeiten')
  // One answer has to be enough, though the window was told twice to close.
  await expect.poll(() => screen.queryByText('Änderungen verwerfen?')).toBeNull()
  await press('Übernehmen')
  // The texts of the parts follow each other without a gap, as in "1 8a20 8b". How many go to 8b
  // is left open.
  await expect.poll(() => document.querySelector('.parts')?.textContent).toMatch(/^1 ?8a\d+ ?8b$/)
})

it('sends a class as a whole whose pupils all go to the same place', async () => {
  const { screen, choose, press, edit, sent } = await openMoves()
  // first, since a closing window takes the focus back, and with it closes a select
  await choose('Klasse: 7d', '8c')
  await edit('Schüler ohne Klasse')
  await choose('Pia Sand', '5a')
  await press('Übernehmen')
  await press('Wechsel durchführen')
  await press('Wechsel jetzt durchführen')
  await screen.findByText('Fertig')
  const [{ grades }] = sent('POST', moving) as [{ grades: Record<string, unknown> }]
  // Those without a class have null as their id, which becomes the text "null" as a key. With one
  // target for all of them, changePupils drops the single pupils, and users stays empty.
  expect(grades['null']).toEqual({ new_grade: expect.any(Number), users: {} })
})
