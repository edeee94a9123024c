import { computed, ref } from 'vue'
import { onBeforeRouteLeave, useRoute, useRouter } from 'vue-router'
import { RegistrationApi, type Registration } from '@/api/RegistrationApi'
import { wait, waitFor } from '@/core/utils/wait'
import { useRegistrationStore } from '@/store/registration'
import { defaultRoute } from '@/store/session/defaultRoute'
import { useUsersStore } from '@/store/session/users'

interface Account {
  user: Registration
  teaching_grades: number[]
  teaching_co_grades: number[]
}

/** Creates the account, signs its user in, and goes on. */
export function useAccountCreation(given: () => Account, { created, next }: { created: () => void; next: () => void }) {
  const [route, router, registration] = [useRoute(), useRouter(), useRegistrationStore()]
  const slink = String(route.params['slink'])
  const isLastStep = computed(() => registration.steps.at(-1) === 'confirmation')
  /** An account is created once, however long the next page takes to come. */
  const isCreated = ref(false)
  const busy = computed(() => isCreated.value || wait.is('register_user'))
  let isDone = false
  onBeforeRouteLeave(() => isDone || !busy.value)

  async function startUpload() {
    if (busy.value) return
    const { user, ...teaching } = given()
    try {
      await waitFor('register_user', () => RegistrationApi.postActivationKeyRegister({ ...user, ...teaching }))
    } catch {
      return // the HTTP client has told what is wrong
    }
    isCreated.value = true
    const ends = isLastStep.value
    if (ends) created()
    setTimeout(() => void waitFor('login', () => login(user, ends)), 300)
  }

  async function login({ username, email, password }: Registration, ends: boolean) {
    const isSignedIn = await signIn(username || email, password)
    isDone = true
    if (ends) registration.SET_USER(null)
    localStorage.setItem('slink', slink)
    if (!isSignedIn) await router.push({ name: 'login-sign-in', params: { slink } })
    else if (ends) await router.push(defaultRoute())
    else next()
  }

  /** With a second factor, or without an answer, the user signs in by himself. */
  async function signIn(identifier?: string | null, password?: string): Promise<boolean> {
    if (!identifier || !password) return false
    const credentials = { identifier, password, slink, stayLoggedIn: true, showError: true }
    try {
      const { status, data } = await useUsersStore().login(credentials)
      return status === 'SUCCESS' && Boolean(data.access_token)
    } catch {
      return false
    }
  }

  return { isLastStep, busy, startUpload }
}
