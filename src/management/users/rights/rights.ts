/*
 * Gives roles and permissions one common shape, so that a form can read and save either without
 * knowing which it has. What is held is a list of strings in both cases: ids of roles are turned
 * into strings on reading and back into numbers on writing, while permissions use their keys.
 */
import type { UserReply } from '@/api/replies/people'
import { UsersApi, type Permission, type Role } from '@/api/UsersApi'
import type { Reply } from '@/core/http/http'

/** What somebody can be given: roles by their ids, and permissions by their keys. */
interface Rights {
  readAll: (userId: number) => Promise<{ available: readonly (Role | Permission)[]; held: string[] }>
  readHeld: (userId: number) => Promise<string[]>
  /**
   * Takes everything that shall be held, not the difference.
   */
  write: (userId: number, held: string[]) => Promise<Reply<UserReply>>
}

const roles: Rights = {
  async readAll(userId) {
    const { data: available } = await UsersApi.getRolesAvailable(userId)
    return { available, held: await roles.readHeld(userId) }
  },
  // An id 3 is held as '3', and `write` makes it 3 again.
  readHeld: async (userId) => (await UsersApi.getRoles(userId)).data.map(({ id }) => String(id)),
  write: (userId, held) => UsersApi.putRoles(userId, { roles: held.map(Number) }),
}

const keysOf = (permissions: readonly Permission[]) => permissions.map(({ key }) => key)
const permissions: Rights = {
  async readAll(userId) {
    const { data: available } = await UsersApi.getPermissionsAvailable(userId)
    const { data: held } = await UsersApi.getPermissions(userId)
    // Held permissions whose `meta` names at least one role. They stay in `held`, so saving sends
    // them too.
    const ofRoles = keysOf(held.filter(({ meta }) => meta?.roles?.length))
    return {
      // what a role brings cannot be switched off here
      available: available.map((entry) => (ofRoles.includes(entry.key) ? { ...entry, disabled: true } : entry)),
      held: keysOf(held),
    }
  },
  readHeld: async (userId) => keysOf((await UsersApi.getPermissions(userId)).data),
  write: (userId, held) => UsersApi.putPermissions(userId, { permissions: held }),
}

export const rights = { roles, permissions }
