import { computed, ref } from 'vue'
import { useRoute, useRouter } from 'vue-router'
import { tellFailure } from '@/core/http/attempt'
import { showMessages } from '@/core/http/messages'
import { isRequestError } from '@/core/http/requestError'
import { useTask } from '@/core/http/useTask'
import { defaultRoute } from '@/store/session/defaultRoute'
import { useRootStore } from '@/store/session/root'
import { useSchoolBrandingStore } from '@/store/session/schoolBranding'
import { useUsersStore } from '@/store/session/users'
import { lastSchool } from '../shared/lastSchool'

const activationCodeLength = 12

/** The name, the password or the code is wrong. */
const isWrong = (failure: unknown) =>
  isRequestError<{ error?: unknown[] } | null>(failure) &&
  (failure.response?.status === 400 || Boolean(failure.response?.data?.error?.length))

/** Signs in with a password, and with a mailed code where one is asked for. */
export function usePasswordSignIn() {
  const route = useRoute()
  const router = useRouter()
  const root = useRootStore()
  const username = ref('')
  const password = ref('')
  const code = ref('')
  // what the code belongs to, whatever stands in the fields by then
  const backupUsername = ref('')
  const backupPassword = ref('')
  const tfa = ref<string | null>(null)
  const showLoginModal = ref(false)
  const showInfoModal = ref(false)
  const hasError = ref(false)
  const apiCallCounts = ref(0)

  /** Many take the activation code of their letter for the password. */
  const userMustSeeInfoModalOnNextTry = computed(() => {
    // his password was right, and only the mailed code is wrong
    if (showLoginModal.value) return false
    if (!useSchoolBrandingStore().getBrandingConfig.login.registration_code) return false
    const patience = password.value.length === activationCodeLength ? 2 : 3
    return [patience, 6].includes(apiCallCounts.value)
  })

  function showErrorMessage() {
    if (!showLoginModal.value) apiCallCounts.value++
    hasError.value = true
    showInfoModal.value = userMustSeeInfoModalOnNextTry.value
  }

  /** Until the next screen is there, another press sends nothing. */
  const { run: login, isRunning } = useTask(async () => {
    const credentials = {
      identifier: backupUsername.value || username.value,
      password: backupPassword.value || password.value,
      slink: root.slink,
      showError: !userMustSeeInfoModalOnNextTry.value,
      // copied from the mail, it often comes with a blank
      token: code.value.replace(/\s/g, ''),
    }
    try {
      const { data, meta } = await useUsersStore().login(credentials)
      showMessages(meta, {})
      code.value = ''
      if (credentials.slink) lastSchool().value = credentials.slink
      if (data.tfa_mode === 'email') {
        tfa.value = data.tfa_mode
        backupUsername.value = credentials.identifier
        backupPassword.value = credentials.password
        showLoginModal.value = true
      } else if (route.name === 'login-sign-in') await router.push(defaultRoute())
    } catch (failure) {
      hasError.value = false
      tellFailure(failure)
      if (!isWrong(failure)) return
      code.value = ''
      showErrorMessage()
    }
  })

  function resetCredentials() {
    code.value = ''
    backupUsername.value = ''
    backupPassword.value = ''
  }

  /** The platform mails a new code for each sign-in without one. */
  function resetCode() {
    code.value = ''
    return login()
  }

  return {
    username,
    password,
    code,
    tfa,
    hasError,
    showLoginModal,
    showInfoModal,
    isRunning,
    login,
    resetCode,
    resetCredentials,
  }
}
