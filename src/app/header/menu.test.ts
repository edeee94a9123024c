/*
 * Checks which routes menuEntries offers, and in what order, for combinations of user rights and
 * school settings.
 */
import { expect, it } from 'vitest'
import { menuEntries } from './menu'

type Given = Parameters<typeof menuEntries>
/**
 * Holds just the fields of a school that the menu reads, hence the cast.
 */
const of = (menu_type?: string, footer_menu: string[] = []) =>
  ({ uuid: 's', meta: { footer_menu }, properties: { menu_type } }) as unknown as Given[1]
/**
 * The teacher has no rights at all, the manager has exactly one.
 */
const [teacher, manager] = [{}, { 'manage-users': 1 }].map((can) => ({ can }) as unknown as Given[0])

it.each([
  ['a visitor', undefined, undefined, 'settings-overview-01 lite-channels'],
  ['a teacher', teacher, of(), 'settings-overview-01 lite-channels'],
  ['a school with settings among its tabs', teacher, of(undefined, ['settings']), 'lite-channels'],
  ['a school with a class book only', teacher, of('classbook-only'), 'settings-overview-01'],
  ['who manages users', manager, of(), 'settings-overview-01 lite-channels users'],
  ['who manages a small school', manager, of('zovarur-lite'), 'settings-overview-01 school-stats users'],
])('leads %s to what is there', (_, me, school, names) => {
  const entries = menuEntries(me, school, {}).map(({ to }) => to.name)
  // The entry for several accounts has no condition and comes last, so it is added to each row
  // here. For the manager of a small school the whole list is settings, school-stats, users,
  // settings-multi-users.
  expect(entries).toEqual([...names.split(' '), 'settings-multi-users'])
})
