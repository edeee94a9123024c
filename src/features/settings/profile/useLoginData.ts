import { computed } from 'vue'
import { t, tc } from '@/core/text/texts'
import { schoolOf, type User } from '@/models/people/users'
import { useRootStore } from '@/store/session/root'
import { useBranding } from '@/store/session/useBranding'

interface Generated {
  password: string
  /** The user had no name to sign in with before. */
  usernameIsNew: boolean
}

/** What somebody needs who signs in with a new password, by label and value, and the same as a text to hand on. */
export function useLoginData(user: () => User, generated: () => Generated) {
  const { getBrandedUrl } = useBranding()
  const texts = 'settings.edit_password.generate'

  const address = computed(() => {
    const slink = schoolOf(user())?.slink || localStorage.getItem('slink') || useRootStore().slink
    return getBrandedUrl(`/${slink}/login`)
  })
  const username = computed(() => [tc('global.username', generated().usernameIsNew ? 2 : 1), user().username ?? ''])
  const password = computed(() => [t(`${texts}.temp_password`), generated().password])
  const login = computed(() => [t(`${texts}.to_login`), address.value])

  const text = computed(() => {
    const { email } = user()
    const lines = [`${username.value.join(' ')} `, password.value.join(' '), login.value.join(' ')].join(' \n ')
    return email ? `${lines} \n \n ${t(`${texts}.email_instructions`, { email })} ` : lines
  })
  return { username, password, login, text }
}
