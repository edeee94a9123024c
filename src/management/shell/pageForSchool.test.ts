/*
 * Checks what survives a change of school: 'course' stays, while the query and the role 5 are
 * dropped. Teacher 7 gives way to grade 0, and class book 2 to the other school's own, 502.
 */
import { expect, it } from 'vitest'
import { open } from '@tests/open'
import { uuid } from '../../../sandbox/records/uuid'
import { pageForSchool } from './pageForSchool'

const other = uuid('school', 5)

it.each([
  ['users/deleted-users?page=3', 'users/deleted-users'],
  ['basedata/course', 'basedata/course'],
  ['timetable/teachers/7', 'timetable/grades/0'],
  ['roles/5', 'roles'],
  ['exports/2', 'exports/502'],
])('changes from %s to the same page of another school without anything of this one', async (from, to) => {
  const { router } = await open(() => null, { as: 'olga', at: `/management/${uuid('school', 3)}/${from}` })
  const address = await pageForSchool(router.currentRoute.value, other)
  expect(router.resolve(address).fullPath).toBe(`/management/${other}/${to}`)
})
