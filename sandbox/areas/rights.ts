/*
 * Hands out permissions and roles to users, and lets a school keep roles of its own. Both changes
 * to a user run through assign, which stores one assignment per person id in the platform's role
 * state. The school routes start with managedRoles, which checks the rights and narrows the roles
 * to one school. Whenever an assignment or an existing role changes, applyPermissions has to run
 * afterwards, so that the change is applied to the people.
 */
import { Hono } from 'hono'
import { administered, owner } from '../access.ts'
import type { Platform } from '../platform.ts'
import { personRow, userRecord } from '../records/person.ts'
import {
  applyPermissions,
  assignedTo,
  PERMISSIONS,
  permissionsOf,
  rolesFor,
  rolesOf,
  type Role,
} from '../records/role.ts'
import {
  caller,
  fieldsOf,
  numbers,
  objects,
  one,
  refuse,
  reply,
  text,
  type Request,
  type Sandbox,
} from '../requests.ts'
import { now } from '../times.ts'

/** Stores a whole assignment, and answers with the user. */
async function assign(
  c: Request,
  right: string,
  change: (fields: Record<string, unknown>) => Partial<ReturnType<typeof assignedTo>>,
) {
  // The person is resolved first, then the caller's right is checked, which is a different one for
  // permissions and for roles.
  const person = owner(c)
  if (!caller(c).can[right]) refuse(403, 'Rechte vergibt die Schulverwaltung.')
  const { platform } = c.var
  // The change returns only permissions or only roles. Spreading it over the present assignment
  // keeps the other half, so setting roles does not wipe single permissions.
  const assignment = { ...assignedTo(platform, person), ...change(await fieldsOf(c)) }
  rolesOf(platform).assignments.set(person.id, assignment)
  applyPermissions(platform)
  return c.json(reply(userRecord(platform, person, caller(c))))
}

/** A role as the administration sees it. */
function roleRecord(platform: Platform, { permissions, user_id, ...role }: Role) {
  // A role without an author, or whose author is no longer found, is sent with user null.
  const author = user_id && platform.person(user_id)
  // Only people of the role's own school are counted as holders.
  const holders = platform.people.filter(
    (person) => person.school_id === role.school_id && assignedTo(platform, person).roles.includes(role.id),
  )
  // The stored keys go out as full records in the order of PERMISSIONS, and a key that is not in
  // that list is left out.
  return {
    ...role,
    permissions: PERMISSIONS.filter(({ key }) => permissions.includes(key)),
    users_count: holders.length,
    user: author ? personRow(author) : null,
  }
}

/**
 * Either of the two rights is enough. Since the list holds only roles of this school, a role
 * number of another school is not found by the routes that search it.
 */
function managedRoles(c: Request) {
  const { platform, person, school } = administered(c)
  if (!person.can['manage-roles'] && !person.can['manage-kivo']) refuse(403, 'Rollen ändert die Schulverwaltung.')
  return { platform, person, school, roles: rolesOf(platform).roles.filter(({ school_id }) => school_id === school.id) }
}

/** What is sent of a role. Its permissions may be records or their keys. */
async function roleFrom(c: Request, others: Role[]) {
  const fields = await fieldsOf(c)
  const name = text(fields['name']).trim()
  if (!name) refuse(422, 'Die Rolle braucht einen Namen.')
  // The others must not include the role being changed, or it could not be saved under its present
  // name. The comparison is exact, so upper and lower case make different names.
  if (others.some((role) => role.name === name)) refuse(422, 'Eine Rolle mit diesem Namen gibt es schon.')
  const given = Array.isArray(fields['permissions']) ? (fields['permissions'] as unknown[]) : []
  // Strings are taken as keys and records give their key, so a mixed list such as ["a", { key: "b"
  // }] yields a and b.
  const keys = [...given.filter((key) => typeof key === 'string'), ...objects(given).map(({ key }) => text(key))]
  // Filtering the known permissions, not the sent ones, drops unknown keys and duplicates and
  // gives a fixed order.
  const permissions = PERMISSIONS.map(({ key }) => key).filter((key) => keys.includes(key))
  return { name, description: text(fields['description']).trim(), permissions }
}

/**
 * The first route calls owner although the list of permissions is the same for everybody, so that
 * the user in the path is still resolved before anything is sent.
 */
export default new Hono<Sandbox>()
  .get('/users/:user/permissions/available', (c) => c.json(reply(owner(c) && PERMISSIONS)))
  .get('/users/:user/permissions', (c) => c.json(reply(permissionsOf(c.var.platform, owner(c)))))
  .put('/users/:user/permissions', (c) =>
    assign(c, 'change-permissions', ({ permissions }) => ({
      permissions: Array.isArray(permissions) ? permissions.map(String) : [],
    })),
  )
  .get('/users/:user/roles/available', (c) => {
    const { school_id } = owner(c)
    // Roles with a key belong to the platform and are not offered here.
    const own = rolesOf(c.var.platform).roles.filter((role) => role.school_id === school_id && !role.key)
    return c.json(reply(own.map(({ id, name }) => ({ id, name }))))
  })
  .get('/users/:user/roles', (c) =>
    c.json(reply(rolesFor(c.var.platform, owner(c)).map(({ id, name }) => ({ id, name })))),
  )
  .put('/users/:user/roles', (c) => assign(c, 'change-roles', ({ roles }) => ({ roles: numbers(roles) })))
  .get('/schools/:school/roles', (c) => {
    const { platform, roles } = managedRoles(c)
    return c.json(reply(roles.map((role) => roleRecord(platform, role))))
  })
  .post('/schools/:school/roles', async (c) => {
    const { platform, person, school, roles } = managedRoles(c)
    const created_at = now()
    // A null key marks the role as the school's own, which allows deleting it later. Nobody holds
    // a new role yet, so no permissions have to be applied.
    const role: Role = {
      id: platform.nextId(),
      school_id: school.id,
      key: null,
      ...(await roleFrom(c, roles)),
      user_id: person.id,
      created_at,
      updated_at: created_at,
    }
    rolesOf(platform).roles.push(role)
    return c.json(reply(roleRecord(platform, role)))
  })
  .put('/schools/:school/roles/:role', async (c) => {
    const { platform, roles } = managedRoles(c)
    const role = one(c, roles, 'role', 'Diese Rolle gibt es nicht mehr.')
    const others = roles.filter((other) => other !== role)
    // The fields are read and checked before anything is assigned, so a refused change leaves the
    // role untouched. Its id, key and author stay as they are.
    Object.assign(role, await roleFrom(c, others), { updated_at: now() })
    applyPermissions(platform)
    return c.json(reply(roleRecord(platform, role)))
  })
  .delete('/schools/:school/roles/:role', (c) => {
    const { platform, roles } = managedRoles(c)
    const role = one(c, roles, 'role', 'Diese Rolle gibt es nicht mehr.')
    if (role.key) refuse(422, 'Diese Rolle gehört zur Plattform und bleibt.')
    const known = rolesOf(platform)
    // The list from managedRoles is a filtered copy, so the role has to be removed from the
    // platform's own state.
    known.roles = known.roles.filter((other) => other !== role)
    // The id is also taken out of each assignment before permissions are applied, or people would
    // keep pointing to a role that is gone.
    for (const assignment of known.assignments.values())
      assignment.roles = assignment.roles.filter((id) => id !== role.id)
    applyPermissions(platform)
    return c.json(reply(null))
  })
