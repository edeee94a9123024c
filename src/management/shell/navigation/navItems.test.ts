/*
 * Checks the side bar as one string of labels per user, and the lookup from an open page to its
 * entry. The contexts are built by hand from the user's rights, the provider and the school, so no
 * page is opened. Each test awaits the texts before it builds items, because the labels are looked
 * up while the items are made.
 */
import { expect, it } from 'vitest'
import { allTexts } from '@/core/text/texts'
import type { SchoolReply } from '@/api/replies/people'
import { entryFor, navItems } from './navItems'

const rights = (...names: string[]) => Object.fromEntries(names.map((name) => [name, 1]))
/**
 * The active year is 2. Year 1 has a class book with 'manage-exports', so reading the wrong year
 * would show "Exporte" in cases that expect none. Null leaves the active year without a class
 * book.
 */
const managed = (classbook: string[] | null, ...timetable: string[]) =>
  ({
    timetable: {
      can: rights(...timetable),
      active_schoolyear_id: 2,
      schoolyears: [
        { id: 1, classbook: { id: 1, can: rights('manage-exports') } },
        { id: 2, classbook: classbook && { id: 20, can: rights(...classbook) } },
      ],
    },
  }) as unknown as Pick<SchoolReply, 'timetable'>

const contextOf = (can: string[], provider?: string, school?: Pick<SchoolReply, 'timetable'>) => ({
  me: { can: rights(...can) },
  provider,
  school,
  firstGradeId: 0,
})
/**
 * Section titles get a "#", so one string shows both the order and the sections.
 */
const names = (items: ReturnType<typeof navItems>) =>
  items.map((item) => ('label' in item ? item.label : `# ${item.sectionTitle}`)).join(', ')

const links = '# Weitere Links, Status der Dienste, Hilfe für Administratoren'
const planner = ['view-timetable-planner']

it.each([
  [[], undefined, undefined, `Start, ${links}`],
  [planner, 'kivo-planner', undefined, `Start, # Stundenplan, Stundenplan, Stammdaten, ${links}`],
  [planner, 'indiware-6', undefined, `Start, # Stundenplan, Stundenplan hochladen, ${links}`],
  [planner, 'generic-api', undefined, `Start, # Stundenplan, Stundenplan hochladen, Erweiterter Planer, ${links}`],
  [[], undefined, managed(null, 'manage-periods'), `Start, Perioden, ${links}`],
  [[], undefined, managed(['manage-exports']), `Start, # Digitales Klassenbuch, Exporte, ${links}`],
  [
    ['manage-users', 'view-all-channels'],
    undefined,
    managed([], 'change-schoolyear'),
    `Start, # Verwaltung, Material, Benutzer, Gruppen, Accounts erstellen, Schuljahreswechsel, ${links}`,
  ],
])('shows somebody with the rights %j on a timetable from %s what he may see', async (can, provider, school, items) => {
  await allTexts('management')
  expect(names(navItems(contextOf(can, provider, school)))).toBe(items)
})

// The cases pass through the steps of the lookup. 'tt-management-users' is an entry's own route,
// 'edit-settings' is found by the group 'school', and 'tt-management-users-deleted' by a tab, as
// no entry has the group 'users'. 'remove-duplicated-users' belongs to two entries: only the type
// 'same-year' matches "User Compare", any other falls back to the group.
it.each([
  ['tt-management-users', 'users', 'Benutzer'],
  ['tt-management-users-deleted', 'users', 'Benutzer'],
  ['edit-settings', 'school', 'Schuldaten'],
  ['generate-users-manual', 'generate-users', 'Accounts erstellen'],
  ['school-single-create-user-history', '', 'Accounts erstellen'],
  ['school-years', undefined, undefined],
  ['remove-duplicated-users', 'school-year-change-type', 'Schuljahreswechsel', 'schoolyear-change'],
  ['remove-duplicated-users', 'school-year-change-type', 'User Compare', 'same-year'],
])('knows the entry of the page %s', async (name, group, label, type = '') => {
  await allTexts('management')
  const rightsOfStaff = ['manage-users', 'manage-kivo', 'generate-users']
  const context = contextOf(rightsOfStaff, 'kivo-planner', managed([], 'change-schoolyear'))
  expect(entryFor(navItems(context), context, { name, meta: { group }, params: { type } })?.label).toBe(label)
})

it('names a page that is opened by its address, whose entry the side bar leaves out', async () => {
  await allTexts('management')
  const place = { name: 'edit-school', meta: { group: 'school' } }
  // The entry for 'edit-school' needs 'manage-kivo', so it is hidden here and found only among all
  // rows.
  const context = contextOf(['manage-users'])
  expect(entryFor(navItems(context), context, place)?.header?.title).toBe('Schuldaten')
})
