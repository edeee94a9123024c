/*
 * Runs `toggled` on small choices and compares the whole result, so that the order of the
 * receivers counts as well.
 */
import { expect, it } from 'vitest'
import { channels } from '@/models/chat/channels'
import { users } from '@/models/people/users'
import { toggled } from './receivers'

const everybody = channels.make({ id: 1, type: 'GLOBAL', group: 'global', target: 'global' })
/**
 * It has the id of the teacher below, so that just the type keeps the two apart when one is
 * removed.
 */
const grade = channels.make({ id: 7, type: 'GENERATED' })
const teacher = users.make({ id: 7, type: 'TEACHER' })

it.each([
  ['adds in front', [grade], teacher, [teacher, grade]],
  ['removes only the one of the same kind', [teacher, grade], grade, [teacher]],
  ['leaves the whole school alone', [teacher, grade], everybody, [everybody]],
  ['takes the whole school back for a single group', [everybody], grade, [grade]],
])('%s', (_, before, receiver, after) => expect(toggled(before, receiver)).toEqual(after))
