import { onScopeDispose, shallowRef } from 'vue'
import { ManagementApi } from '@/api/ManagementApi'
import type { UserReply } from '@/api/replies/people'
import { UsersApi } from '@/api/UsersApi'
import { isGoneOrForbidden } from '@/core/http/requestError'
import { isAsShown } from '@/core/http/saveChange'
import { useTask } from '@/core/http/useTask'
import { useShrinkingList } from '../useShrinkingList'

/** What became of the parents of an account that goes. */
interface Settled {
  removed: UserReply[]
  /** They have another account of the same person now, which did not have them before. */
  given: { parent: UserReply; to: number }[]
}
type Removal = Settled & { user: UserReply }

const undoTime = 5000
/** What the platform says to its success would lie over the way to take it back. */
const deleteAccount = ({ id }: UserReply) => UsersApi.deleteUserSoft(id, undefined, { hideSuccessMessages: true })
async function isThere({ id }: UserReply): Promise<boolean> {
  try {
    const { data } = await UsersApi.getSingleUser(id, { showMessages: false })
    return !['DELETED', 'ARCHIVED'].includes(data.state)
  } catch (failure) {
    if (isGoneOrForbidden(failure)) return false
    throw failure
  }
}
const isIn = (users: readonly UserReply[] | undefined, { id }: UserReply) => users?.some((user) => user.id === id)

/** Accounts that may belong to one person, in groups, and the way to remove those that are too many. */
export function useDuplicates(schoolUuid: string) {
  const list = useShrinkingList<UserReply[]>({
    fetch: (page, search) => ManagementApi.getDuplicatedUsers(schoolUuid, page, search),
    isOpen: (group) => group.length > 1,
    idsOf: (group) => group.map(({ id }) => id),
  })
  const change = (changed: (group: UserReply[]) => UserReply[]) => (list.rows.value = list.rows.value.map(changed))
  const changeParents = (of: number, changed: (parents: UserReply[]) => UserReply[]) =>
    change((group) => group.map((user) => (user.id === of ? { ...user, parents: changed(user.parents ?? []) } : user)))

  /** what can be taken back, for some seconds */
  const removal = shallowRef<Removal>()
  let timer: ReturnType<typeof setTimeout> | undefined
  onScopeDispose(() => clearTimeout(timer))
  function offerUndo(last?: Removal) {
    clearTimeout(timer)
    removal.value = last
    if (last) timer = setTimeout(() => (removal.value = undefined), undoTime)
  }

  // noted one by one: what worked must not be done again after a failure
  const settled = new Map<number, Settled>()
  function settledOf({ id }: UserReply): Settled {
    if (!settled.has(id)) settled.set(id, { removed: [], given: [] })
    return settled.get(id)!
  }

  const removeParents = (user: UserReply) =>
    Promise.all(
      (user.parents ?? []).map(async (parent) => {
        await deleteAccount(parent)
        settledOf(user).removed.push(parent)
        changeParents(user.id, (parents) => parents.filter(({ id }) => id !== parent.id))
      }),
    )
  const giveParents = (user: UserReply, to: UserReply) =>
    Promise.all(
      (user.parents ?? [])
        .filter((parent) => !isIn(to.parents, parent))
        .map(async (parent) => {
          await UsersApi.postAssignChild(parent.id, to)
          settledOf(user).given.push({ parent, to: to.id })
          changeParents(to.id, (parents) => [...parents, parent])
        }),
    )

  /** the accounts that are being removed */
  const going = new Set<number>()
  /** A colleague may have removed the other accounts by now. With this one, the person would have none. */
  async function isStillDouble(user: UserReply): Promise<boolean> {
    const group = list.rows.value.find((users) => isIn(users, user)) ?? []
    const others = group.filter(({ id }) => id !== user.id && !going.has(id))
    if (!others.length) return false
    const read = async () => (await Promise.all(others.map(isThere))).flatMap((is, index) => (is ? others[index]! : []))
    const show = (left: UserReply[]) => change((users) => (users === group ? [user, ...left] : users))
    return isAsShown(others, read, show)
  }

  /** Whoever presses for two accounts of one person at once keeps the second. */
  async function whileGoing({ id }: UserReply, deed: () => Promise<void>): Promise<void> {
    going.add(id)
    await deed().finally(() => going.delete(id))
  }
  const remove = (user: UserReply) =>
    whileGoing(user, async () => {
      await deleteAccount(user)
      change((group) => group.filter(({ id }) => id !== user.id))
      offerUndo({ user, ...settledOf(user) })
      settled.delete(user.id)
    })
  const removeDouble = (user: UserReply) =>
    whileGoing(user, async () => {
      if (await isStillDouble(user)) await remove(user)
    })

  const { run: undo, isRunning: isUndoing } = useTask(async () => {
    const last = removal.value
    if (!last) return
    clearTimeout(timer)
    const { user, removed, given } = last
    await UsersApi.putRecoverUser([...removed, user].map(({ id }) => id))
    const isNamesake = ({ firstname, lastname }: UserReply) =>
      firstname === user.firstname && lastname === user.lastname
    change((group) => (group.some(isNamesake) && !isIn(group, user) ? [...group, user] : group))
    const quiet = { showMessages: false }
    await Promise.all(given.map(({ parent, to }) => UsersApi.postRemoveParent(to, parent, quiet)))
    for (const { parent, to } of given) changeParents(to, (parents) => parents.filter(({ id }) => id !== parent.id))
    // another account may have gone meanwhile
    if (removal.value === last) offerUndo()
  })

  return { list, removal, isStillDouble, removeParents, giveParents, remove, removeDouble, undo, isUndoing }
}
