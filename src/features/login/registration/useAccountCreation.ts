import { ref } from 'vue'
import { onBeforeRouteLeave, useRoute, useRouter } from 'vue-router'
import { RegistrationApi, type Registration } from '@/api/RegistrationApi'
import { tellFailure } from '@/core/http/attempt'
import { showMessages } from '@/core/http/messages'
import { isRefused } from '@/core/http/requestError'
import { useTask } from '@/core/http/useTask'
import { sleep } from '@/core/utils/sleep'
import { me_id } from '@/models/people/me'
import { useMultiUsersStore } from '@/store/session/multiUsers'
import { useRootStore } from '@/store/session/root'
import { useUsersStore } from '@/store/session/users'
import { lastSchool } from '../shared/lastSchool'
import { useRegistrationDraft } from './useRegistrationDraft'

interface Account {
  user: Registration
  teaching_grades: number[]
  teaching_co_grades: number[]
}

/**
 * Whether the code, which was good until now, is used up: a browser sends by itself once more what a broken line has cut off,
 * and the second answer refuses what the first one has done.
 */
const isCodeUsed = ({ code, school_id }: Registration): Promise<boolean> =>
  RegistrationApi.getActivationKeySteps({ params: { code, school_id }, showMessages: false }).then(
    () => false,
    isRefused,
  )

/** Creates the account and signs its user in. */
export function useAccountCreation(given: () => Account, created: () => void) {
  const route = useRoute()
  const router = useRouter()
  const slink = String(route.params['slink'])
  /** Who was sent without an answer: his account may be there, also after he has gone back to change something. */
  const unanswered = useRegistrationDraft<{ user?: Registration }>(() => ({}))
  const isDone = ref(false)

  /** Answers with nothing when there is no account, or nobody signed in. */
  const { run: createAccount, isRunning } = useTask(async () => {
    const { user } = given()
    const wasSignedIn = await create()
    created()
    await sleep(300)
    const isSignedIn = wasSignedIn || (await signIn(user))
    isDone.value = true
    lastSchool().value = slink
    if (!isSignedIn) {
      // whoever is signed in beside him does not take over
      useMultiUsersStore().useNewLogin = Boolean(useRootStore().authToken)
      await router.push({ name: 'login-sign-in', params: { slink } })
    }
    return isSignedIn
  })
  onBeforeRouteLeave(() => isDone.value || !isRunning.value)

  /** Tells whether the user turned out to have his account already, and is signed in. */
  async function create(): Promise<boolean> {
    const { user, ...teaching } = given()
    // he has gone back from the steps of his children
    if (me_id.value && me_id.value === user.id) return true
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
      if (isRefused(failure) && !(await isCodeUsed(user))) throw failure
      unanswered.value = { user }
      if (await signIn(user, false)) return true
      throw failure
    }
  }

  /** With a second factor, or without an answer, the user signs in by himself. */
  async function signIn({ username, email, password }: Registration, showError = true): Promise<boolean> {
    const identifier = username || email
    if (!identifier || !password) return false
    try {
      const credentials = { identifier, password, slink, stayLoggedIn: true, showError }
      const { data } = await useUsersStore().login(credentials)
      return Boolean(data.access_token)
    } catch (failure) {
      if (showError) tellFailure(failure)
      return false
    }
  }

  return { createAccount, isRunning }
}
