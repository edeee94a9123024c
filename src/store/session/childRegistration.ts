import { computed, ref } from 'vue'
import type { Middleware } from '@/core/routing/middleware'
import { currentRoute, goTo } from '@/core/routing/navigation'
import { can } from '@/core/utils/can'
import { me } from '@/models/people/me'
import { childsOf } from '@/models/people/users'

const childRegistration = { name: 'add-child-activation-key' }

// who lacks a name himself has to give it first, and a letter with a link may be about somebody else of the family
const isOnTheWay = (name: unknown) => /add-child|^fill-user-details$|^register-/.test(String(name))

/** Leads parents to the child that waits for its registration, and keeps them there until it is done. */
export function createChildRegistration() {
  const childToRegister = computed(() => me.value && childsOf(me.value).find((child) => can('register', child)))
  const isChildAwaited = ref(false)
  /** where the first navigation leads, while there is no screen yet */
  let goal: unknown

  async function startChildRegistration() {
    const route = currentRoute()
    if (route?.meta.interceptChildRegistration) return
    isChildAwaited.value = true
    const present = route?.name ?? goal
    // the first navigation may still have to reach the guard below
    if (present && !isOnTheWay(present)) await goTo(childRegistration)
  }

  const childRegistrationGuard: Middleware = ({ name }) => {
    goal = name
    if (isChildAwaited.value && childToRegister.value && !isOnTheWay(name)) return childRegistration
  }

  return { childToRegister, startChildRegistration, childRegistrationGuard }
}
