import { ref } from 'vue'
import { UsersApi } from '@/api/UsersApi'
import { changePassword, changeUsername } from '@/models/people/account'
import type { User } from '@/models/people/users'
import { temporaryPassword } from './temporaryPassword'

/** Gives somebody a password that is made up, and a name to sign in with if he has none. */
export function useGeneration() {
  const generated = ref('')
  const usernameWasChanged = ref(false)

  async function generate({ id, username }: User, password_current: string): Promise<void> {
    const password = temporaryPassword()
    usernameWasChanged.value = false
    if (!username) {
      const { data } = await UsersApi.getUsernameSuggestion(id)
      await changeUsername({ username: data.username, password_current }, id)
      usernameWasChanged.value = true
    }
    await changePassword(password_current, password, id)
    generated.value = password
  }
  return { generated, usernameWasChanged, generate }
}
