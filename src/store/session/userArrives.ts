import { watchEffect } from 'vue'
import { me } from '@/models/people/me'
import { useUsersStore } from './users'

/**
 * Passes as soon as the signed-in user is known, mostly from the stored copy, or when nobody is expected. Patience is
 * in milliseconds.
 */
export async function userArrives(patience?: number): Promise<void> {
  const users = useUsersStore()
  let stop = () => {}
  await new Promise<void>((passed) => {
    stop = watchEffect(() => (me.value || !users.loading_self) && passed())
    if (patience) setTimeout(passed, patience)
  })
  stop()
}
