import { shallowRef, watch, type InjectionKey, type ShallowRef } from 'vue'
import { useRoute } from 'vue-router'
import { me_id } from '@/models/people/me'
import type { User } from '@/models/people/users'

/** Who shall belong to a new group, in the order in which they were chosen. Its name stands in the address. */
export const chosenMembers: InjectionKey<ShallowRef<User[]>> = Symbol('members')

interface Entry {
  members?: { chosenBy: number | null; users: User[] }
}

/** The members of a group that is being created. The browser keeps them with each step, so that a reload finds them. */
export function useChosenMembers() {
  const { members: kept } = history.state as Entry
  const members = shallowRef<User[]>(kept && kept.chosenBy === me_id.value ? kept.users : [])
  const keep = (users: User[]) =>
    history.replaceState({ ...history.state, members: { chosenBy: me_id.value, users } } satisfies Entry, '')

  const route = useRoute()
  watch([members, () => route.fullPath], () => keep(members.value), { flush: 'post' })
  return {
    members,
    /** Who comes back to the last step shall not create the group once more. */
    forget: () => keep([]),
  }
}
