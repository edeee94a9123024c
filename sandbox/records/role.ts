/*
 * Holds the roles of the schools and who has which, and turns them into the flags in person.can. A
 * stored assignment, or else a default that follows from a person's type and rights, yields role
 * ids; these are looked up, joined with the permissions given directly, and reported together.
 * What results reaches person.can only when applyPermissions runs, so it has to run again after
 * roles or assignments change.
 */
import type { Platform } from '../platform.ts'
import { state } from '../state.ts'
import { now } from '../times.ts'
import type { Person } from './person.ts'

/**
 * permissionsOf walks this list, so its order is the order of the answer, and a key that isn't in
 * it has no effect there even if a role carries it.
 */
export const PERMISSIONS = [
  { key: 'export-users', name: 'Listen herunterladen', description: 'Klassenlisten als Tabelle' },
  { key: 'manage-links', name: 'Links verwalten', description: 'Links der Schule hinzufügen und ändern' },
  { key: 'manage-absences', name: 'Krankmeldungen bearbeiten', description: 'Für alle Klassen der Schule' },
  { key: 'create-news', name: 'News schreiben', description: 'Darf News für die ganze Schule veröffentlichen' },
  {
    key: 'create-channels',
    name: 'Gruppen erstellen',
    description: 'Darf neue Gruppen anlegen und Mitglieder einladen',
  },
  { key: 'manage-events', name: 'Kalender bearbeiten', description: 'Darf Termine der Schule eintragen und ändern' },
]

export interface Role {
  id: number
  school_id: number
  /** of a role that the platform itself has made; it stays */
  key: string | null
  name: string
  description: string
  permissions: string[]
  /** who made it */
  user_id: number | null
  created_at: string
  updated_at: string
}

interface Assignment {
  permissions: string[]
  roles: number[]
}

/**
 * The order matters: ids follow from the position, and the first role is the default for whoever
 * manages users.
 */
const firstRoles: [name: string, description: string, permissions: string[], key?: string][] = [
  ['Sekretariat', 'Nimmt Krankmeldungen entgegen', ['manage-absences']],
  ['Vertretungsplanung', '', []],
  ['Schulsozialarbeit', 'Berät Schülerinnen und Schüler', []],
  ['Lehrkräfte', 'Alle Lehrkräfte der Schule', ['export-users'], 'teacher'],
  ['Schüler', 'Alle Schülerinnen und Schüler', [], 'student'],
  ['Eltern', 'Alle Eltern', [], 'parent'],
]

export const rolesOf = state(({ schools }) => ({
  roles: schools.flatMap(({ id: school_id }) =>
    firstRoles.map(([name, description, permissions, key = null], index): Role => {
      const created_at = now()
      // those of the Goethe-Schule begin at 1
      const id = (school_id === 3 ? 0 : school_id * 100) + index + 1
      // School 3 gets the ids 1 to 6, school 4 gets 401 to 406. The schools share one permissions
      // array for each of these roles, so replace the list instead of changing it in place.
      return { id, school_id, key, name, description, permissions, user_id: null, created_at, updated_at: created_at }
    }),
  ),
  assignments: new Map<number, Assignment>(),
  /** the rights that somebody has only because they were given to him */
  given: new Map<number, string[]>(),
}))

/** What somebody may do beside what everybody of his kind may. */
export function assignedTo(platform: Platform, { id, type, can, school_id }: Person): Assignment {
  const { roles, assignments } = rolesOf(platform)
  const given = assignments.get(id)
  // A stored assignment replaces the defaults below as a whole, even when it is empty.
  if (given) return given
  const own = roles.filter((role) => role.school_id === school_id)
  const wanted = can['manage-users'] ? own[0] : own.find(({ key }) => key === type.toLowerCase())
  return { permissions: can['manage-users'] ? ['export-users'] : [], roles: wanted ? [wanted.id] : [] }
}

export const rolesFor = (platform: Platform, person: Person): Role[] => {
  const ids = assignedTo(platform, person).roles
  return rolesOf(platform).roles.filter(({ id }) => ids.includes(id))
}

/** What was given to somebody, by itself or with a role. */
export function permissionsOf(platform: Platform, person: Person) {
  const { permissions } = assignedTo(platform, person)
  const held = rolesFor(platform, person)
  const rolesWith = (key: string) =>
    held.filter((role) => role.permissions.includes(key)).map(({ id, name }) => ({ id, name }))
  // A permission that was only given directly stays in the list with empty meta.roles. By default
  // a teacher has 'export-users' through the role Lehrkräfte, while somebody who manages users has
  // it with no role named.
  return PERMISSIONS.map((permission) => ({ ...permission, meta: { roles: rolesWith(permission.key) } })).filter(
    ({ key, meta }) => meta.roles.length || permissions.includes(key),
  )
}

/** Lets everybody do at once what was given to him, and no longer what was taken from him. */
export function applyPermissions(platform: Platform): void {
  const { given } = rolesOf(platform)
  for (const person of platform.people) {
    const held = permissionsOf(platform, person).map(({ key }) => key)
    // Only rights that an earlier run switched on are taken away again. A teacher's 'create-news'
    // comes from createPerson, is therefore never noted as added, and survives the loss of a role
    // that also grants it.
    const before = given.get(person.id) ?? []
    for (const key of before) if (!held.includes(key)) person.can[key] = 0
    const added = held.filter((key) => !person.can[key])
    for (const key of added) person.can[key] = 1
    given.set(person.id, [...before.filter((key) => held.includes(key)), ...added])
  }
}
