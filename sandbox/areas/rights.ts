import { Hono } from 'hono'
import { owner } from '../access.ts'
import type { Platform } from '../platform.ts'
import { userRecord, type Person } from '../records/person.ts'
import { caller, fieldsOf, numbers, refuse, reply, type Request, type Sandbox } from '../requests.ts'
import { state } from '../state.ts'

const PERMISSIONS = [
  { key: 'export-users', name: 'Listen herunterladen', description: 'Klassenlisten als Tabelle' },
  { key: 'manage-links', name: 'Links verwalten', description: 'Links der Schule hinzufügen und ändern' },
  { key: 'manage-absences', name: 'Krankmeldungen bearbeiten', description: 'Für alle Klassen der Schule' },
]
const ROLES = [
  { id: 1, name: 'Sekretariat', brings: 'manage-absences' },
  { id: 2, name: 'Vertretungsplanung', brings: '' },
  { id: 3, name: 'Schulsozialarbeit', brings: '' },
]

interface Assignment {
  permissions: string[]
  roles: number[]
}
const assignmentsOf = state(() => new Map<number, Assignment>())
const assigned = (platform: Platform, person: Person) =>
  assignmentsOf(platform).get(person.id) ?? { permissions: ['export-users'], roles: [1] }

/** Stores a whole assignment, and answers with the user. */
async function assign(c: Request, right: string, change: (fields: Record<string, unknown>) => Partial<Assignment>) {
  const person = owner(c)
  if (!caller(c).can[right]) refuse(403, 'Rechte vergibt die Schulverwaltung.')
  const { platform } = c.var
  assignmentsOf(platform).set(person.id, { ...assigned(platform, person), ...change(await fieldsOf(c)) })
  return c.json(reply(userRecord(platform, person)))
}

const permissionsOf = (platform: Platform, person: Person) => {
  const { permissions, roles } = assigned(platform, person)
  const given = ROLES.filter(({ id }) => roles.includes(id))
  return PERMISSIONS.map(({ key }) => ({ key, meta: { roles: given.filter(({ brings }) => brings === key) } })).filter(
    ({ key, meta }) => meta.roles.length || permissions.includes(key),
  )
}

export default new Hono<Sandbox>()
  .get('/users/:user/permissions/available', (c) => c.json(reply(owner(c) && PERMISSIONS)))
  .get('/users/:user/permissions', (c) => c.json(reply(permissionsOf(c.var.platform, owner(c)))))
  .put('/users/:user/permissions', (c) =>
    assign(c, 'change-permissions', ({ permissions }) => ({
      permissions: Array.isArray(permissions) ? permissions.map(String) : [],
    })),
  )
  .get('/users/:user/roles/available', (c) => c.json(reply(owner(c) && ROLES)))
  .get('/users/:user/roles', (c) =>
    c.json(reply(ROLES.filter(({ id }) => assigned(c.var.platform, owner(c)).roles.includes(id)))),
  )
  .put('/users/:user/roles', (c) => assign(c, 'change-roles', ({ roles }) => ({ roles: numbers(roles) })))
