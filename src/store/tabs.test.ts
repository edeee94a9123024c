/*
 * Runs tabsFor for schools with and without a menu of their own, and compares the keys as one
 * string, so their order counts too.
 */
import { expect, it } from 'vitest'
import { tabsFor } from './tabs'

const school = (channels: boolean, footer_menu?: string[]) => ({ meta: { footer_menu }, properties: { channels } })

// The notch goes in at half the length rounded down: 4 >> 1 and 5 >> 1 both give index 2.
it.each([
  [undefined, false, 'feed timetable channels more'],
  [school(false), false, 'feed timetable channels more'],
  [school(true, []), false, 'feed timetable cloud more'],
  [school(true, ['feed', 'unheard-of', 'settings']), false, 'feed account'],
  [school(true), true, 'feed timetable notch cloud more'],
  [school(true, ['feed', 'timetable', 'channels', 'cloud', 'more']), true, 'feed timetable notch channels cloud more'],
])('has the tabs of the school %j', (of, withNotch, keys) => {
  expect(tabsFor(of, withNotch).map(({ key }) => key)).toEqual(keys.split(' '))
})
