/*
 * Checks the icon and colour that `getEntityData` gives to users, channels and a plain object that
 * belongs to no table.
 */
import { expect, it } from 'vitest'
import { channels } from '@/models/chat/channels'
import { users } from '@/models/people/users'
import { getEntityData } from './entityData'

// A row without a fourth value gets its colour from the result itself, so for it only the icon is
// compared. The last row has the type of a student but no table, and so counts as unknown.
it.each([
  ['a student', users.make({ type: 'STUDENT' }), 'icon-user-child', 'type-student'],
  ['a student who left', users.make({ type: 'STUDENT', expire_at: '2024-07-31' }), 'icon-user-child expired-icon'],
  ['a parent to come', users.make({ type: 'PARENT', state: 'PENDING' }), 'icon-user-parent pending-user'],
  ['a group of parents', channels.make({ target: 'PARENTS', type: 'GENERATED' }), 'icon-channel-parents-56'],
  ['a course', channels.make({ target: 'courses', type: 'CUSTOM' }), undefined, 'gray-300'],
  ['a group of somebody', channels.make({ type: 'CUSTOM' }), 'icon-channel-custom-and-teachers-56', 'gray-300'],
  ['a group for whom we do not know', channels.make({ target: 'cooks', type: 'CUSTOM' }), 'icon-close-o', 'grey'],
  ['anything else', { type: 'STUDENT' }, 'icon-close-o', 'grey'],
])('shows %s', (_, record, icon, color = getEntityData(record).color) => {
  expect(getEntityData(record)).toMatchObject({ color })
  expect(getEntityData(record).icon).toBe(icon)
})
