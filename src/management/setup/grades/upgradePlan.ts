import type { GradeUpgrade } from '@/api/replies/management'
import type { GradeReply, Id } from '@/api/replies/timetable'
import { LEAVES, successorsOf } from './gradeSuccessors'

/** A class, or one of the two entries that are none: those without a class, and those who leave. */
export type Grade = Pick<GradeReply, 'id' | 'shortcut' | 'meta'>

/** Where the pupils of a class go. */
export interface Move {
  /** missing until it is chosen */
  to?: Id
  /** by the ids of the pupils, once they go to different classes */
  pupils?: Readonly<Record<string, Id>>
}
/** By the ids of the old classes. */
export type Moves = Readonly<Record<string, Move>>

const isSame = (one: string, other: string) => one.toLowerCase() === other.toLowerCase()

/** Our suggestion: the usual names of the next year, and where there are none, the class of the same name. */
export function suggestMoves(from: readonly Grade[], to: readonly Grade[]): Moves {
  const usual = new Map<Id, Id>()
  for (const { id, shortcut } of from) {
    const names = successorsOf(shortcut)
    const next = to.find((grade) => names.some((name) => name === grade.id || isSame(name, grade.shortcut)))
    if (next) usual.set(id, next.id)
  }
  const taken = new Set(usual.values())
  const moves = from.map(({ id, shortcut }): [Id, Move] => {
    const alike = to.find((grade) => isSame(grade.shortcut, shortcut))
    return [id, { to: usual.get(id) ?? (alike && !taken.has(alike.id) ? alike.id : undefined) }]
  })
  return Object.fromEntries(moves)
}

/** A class whose pupils were sent to one place after all moves there as a whole. */
export function changePupils(move: Move, pupils: Readonly<Record<string, Id>>): Move {
  const [first, ...others] = new Set(Object.values(pupils))
  if (first === undefined) return move
  return others.length ? { to: move.to, pupils } : { to: first }
}

/** How many pupils of a divided class go to which one, those who leave last. */
export function partsOf({ pupils = {} }: Move, to: readonly Grade[]) {
  const counts = new Map<string, number>()
  for (const id of Object.values(pupils)) counts.set(String(id), (counts.get(String(id)) ?? 0) + 1)
  const place = ({ id }: Grade) => (id === LEAVES ? Infinity : Number(id))
  return to
    .filter(({ id }) => counts.has(String(id)))
    .sort((one, other) => place(one) - place(other))
    .map((grade) => ({ grade, count: counts.get(String(grade.id))! }))
}

/** What the change will do, in numbers. A divided class counts as nothing else. */
export function countMoves(moves: Moves) {
  const chosen = Object.values(moves).filter(({ to }) => to !== undefined)
  const divided = chosen.filter(({ pupils }) => pupils)
  const leaving = chosen.filter(({ to, pupils }) => to === LEAVES && !pupils)
  return {
    whole: chosen.length - divided.length - leaving.length,
    divided: divided.length,
    leaving: leaving.length,
    apart: divided.flatMap(({ to, pupils }) => Object.values(pupils!).filter((id) => id !== to)).length,
  }
}

/** The same for the platform. */
export const upgradeOf = (moves: Moves): GradeUpgrade['grades'] =>
  Object.fromEntries(
    Object.entries(moves).flatMap(([id, { to, pupils }]) =>
      to === undefined ? [] : [[id, { new_grade: to, users: { ...pupils } }]],
    ),
  )
