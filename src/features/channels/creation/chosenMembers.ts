import type { InjectionKey, ShallowRef } from 'vue'
import type { User } from '@/models/people/users'

/** Who shall belong to a new group, in the order in which they were chosen. Its name stands in the address. */
export const chosenMembers: InjectionKey<ShallowRef<User[]>> = Symbol('members')
