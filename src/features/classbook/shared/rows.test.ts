/*
 * Mounts the two small parts of a class book row by themselves, without a route: the display of a
 * class, course or person, and the menu of actions. The display is judged by its words in order,
 * the menu by its entries and separators and by who hears a click.
 */
import { expect, it, vi } from 'vitest'
import { h } from 'vue'
import { open } from '@tests/open'
import ClassbookEntityItemDisplay from './ClassbookEntityItemDisplay.vue'
import ClassbookListItemActions from './ClassbookListItemActions.vue'

// Id 7 is anna's own among the users, hence `(ich)`, which the header leaves out. A class or
// course that happens to have the id 7 gets no such mark.
it.each([
  ['users', { id: 7, type: 'TEACHER', meta: { displayname: 'Anna', subtitle: 'Lehrerin' } }, {}, 'Anna (ich) Lehrerin'],
  ['users', { id: 7, type: 'TEACHER', meta: { displayname: 'Anna' } }, { isHeaderNavigation: true }, 'Anna'],
  ['users', { id: 8, type: 'STUDENT', meta: { displayname: 'Ben' } }, {}, 'Ben'],
  ['grades', { id: 7, meta: { displayname: '7b', users_count: 18 } }, {}, '7b 18'],
  ['courses', { id: 7, meta: { displayname: 'Deutsch', shortname: 'D', name: 'bei Anna' } }, {}, 'D Deutsch bei Anna'],
  ['courses', { id: 7, meta: { displayname: 'Deutsch', name: 'bei Anna' } }, { hideDescription: true }, 'Deutsch'],
  ['courses', {}, {}, ''],
] as const)('shows what the class book has of its %s', async (selectedEntity, entity, options, text) => {
  await open(() => h(ClassbookEntityItemDisplay, { entity, selectedEntity, ...options }), { as: 'anna' })
  // Only elements without children count; otherwise the text of a wrapper would come up again with
  // that of the element inside it.
  const words = [...document.querySelectorAll('.entity-display > *, small, strong')].flatMap((element) =>
    element.childElementCount ? [] : (element.textContent ?? '').trim(),
  )
  expect(words.filter(Boolean).join(' ')).toBe(text)
})

// Separators are part of the expectation. The last row shows that the text `'1'` does not grant a
// right as the number 1 does.
it.each([
  [{ 'view-history': 1, delete: 1 }, {}, ['Änderungsverlauf', '–', 'Löschen']],
  [{ update: 1, 'view-history': 1 }, { showEditAction: false }, ['–', 'Änderungsverlauf', '–']],
  [{ update: 1, delete: 1, 'notify-parents': 1 }, {}, ['Eltern benachrichtigen', 'Bearbeiten', '–', 'Löschen']],
  [{ update: 0, delete: '1' }, {}, []],
])('offers what the row allows: %o', async (can, options, entries) => {
  const { screen, user } = await open(() =>
    h(ClassbookListItemActions, { item: { can }, srOnlyDescr: 'Aktionen', ...options }),
  )
  await user.click(screen.getByRole('button', { name: 'Aktionen' }))
  const menu = await screen.findByRole('menu')
  // One selector for both kinds keeps the order of the document, so each dash stands where the
  // menu draws its line.
  const shown = [...menu.querySelectorAll('[role="menuitem"], hr')].map((entry) =>
    entry.tagName === 'HR' ? '–' : entry.textContent.trim(),
  )
  expect(shown).toEqual(entries)
})

it('tells which entry was chosen, and its row nothing', async () => {
  const chosen = vi.fn()
  const row = vi.fn()
  const actions = () =>
    h(ClassbookListItemActions, { item: { can: { delete: 1 } }, srOnlyDescr: 'Aktionen', onDelete: chosen })
  // Clicks bubble, so without being stopped, the one on the button or on the entry could reach
  // this surrounding element as well.
  const { screen, user } = await open(() => h('div', { onClick: row }, [actions()]))
  await user.click(screen.getByRole('button', { name: 'Aktionen' }))
  await user.click(await screen.findByRole('menuitem', { name: 'Löschen' }))
  expect(chosen).toHaveBeenCalledOnce()
  expect(row).not.toHaveBeenCalled()
})
