import { isAxiosError } from 'axios'
import { computed, ref } from 'vue'
import { onBeforeRouteLeave, useRoute, useRouter } from 'vue-router'
import { RegistrationApi, type Registration } from '@/api/RegistrationApi'
import { tellFailure } from '@/core/http/attempt'
import { showMessages } from '@/core/http/messages'
import { useTask } from '@/core/http/useTask'
import { sleep } from '@/core/utils/sleep'
import { useRegistrationStore } from '@/store/registration'
import { defaultRoute } from '@/store/session/defaultRoute'
import { useUsersStore } from '@/store/session/users'
import { useDraft } from './useDraft'

interface Account {
  user: Registration
  teaching_grades: number[]
  teaching_co_grades: number[]
}

/** The platform has neither created an account nor refused to, as far as one knows here. */
const isUnanswered = (failure: unknown) => isAxiosError(failure) && (failure.response?.status ?? 500) >= 500

/** Creates the account, signs its user in, and goes on. */
export function useAccountCreation(given: () => Account, { created, next }: { created: () => void; next: () => void }) {
  const [route, router, registration] = [useRoute(), useRouter(), useRegistrationStore()]
  const slink = String(route.params['slink'])
  const isLastStep = computed(() => registration.steps.at(-1) === 'confirmation')
  /** An account is created once, however long the next page takes to come. */
  const isCreated = ref(false)
  /** Who was sent without an answer: his account may be there, also after he has gone back to change something. */
  const unanswered = useDraft<{ user?: Registration }>(() => ({}))
  let isDone = false

  const { run: startUpload, isRunning } = useTask(async () => {
    if (isCreated.value) return
    const wasSignedIn = await create()
    isCreated.value = true
    const ends = isLastStep.value
    if (ends) created()
    await sleep(300)
    await enter(wasSignedIn || (await signIn(given().user)), ends)
  })
  const busy = computed(() => isCreated.value || isRunning.value)
  onBeforeRouteLeave(() => isDone || !busy.value)

  /** Tells whether the user turned out to have his account already, and is signed in. */
  async function create(): Promise<boolean> {
    const { user, ...teaching } = given()
    const { user: former } = unanswered.value
    if (former && (await signIn(former, false))) return true
    try {
      const { meta } = await RegistrationApi.postActivationKeyRegister(
        { ...user, ...teaching },
        { showMessages: false },
      )
      showMessages(meta, {})
      return false
    } catch (failure) {
      if (!isUnanswered(failure)) throw failure
      unanswered.value = { user }
      if (await signIn(user, false)) return true
      throw failure
    }
  }

  async function enter(isSignedIn: boolean, ends: boolean) {
    isDone = true
    if (ends) registration.SET_USER(null)
    localStorage.setItem('slink', slink)
    if (!isSignedIn) await router.push({ name: 'login-sign-in', params: { slink } })
    else if (ends) await router.push(defaultRoute())
    else next()
  }

  /** With a second factor, or without an answer, the user signs in by himself. */
  async function signIn({ username, email, password }: Registration, showError = true): Promise<boolean> {
    const identifier = username || email
    if (!identifier || !password) return false
    try {
      const { status, data } = await useUsersStore().login({
        identifier,
        password,
        slink,
        stayLoggedIn: true,
        showError,
      })
      return status === 'SUCCESS' && Boolean(data.access_token)
    } catch (failure) {
      if (showError) tellFailure(failure)
      return false
    }
  }

  return { isLastStep, busy, startUpload }
}
