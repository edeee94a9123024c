/*
 * Guides somebody through a registration that begins with an activation code. `checkActivationKey`
 * trades the code for the account and its steps, sets the school and language, and only then fills
 * `user`. It ends by calling `getExtraInformation`, which builds its request from that `user`, so
 * the order of the two matters.
 */
import { defineStore } from 'pinia'
import { shallowRef } from 'vue'
import { RegistrationApi, type Registration } from '@/api/RegistrationApi'
import { switchLocale } from '@/core/text/switchLocale'
import { me } from '@/models/people/me'
import { users } from '@/models/people/users'
import { useRootStore } from './session/root'

type Information = Awaited<ReturnType<typeof RegistrationApi.getInformation>>['data']

/** Somebody who registers with an activation code: his steps, and what he can choose from. */
export const useRegistrationStore = defineStore('registration', () => {
  const user = shallowRef<Registration | null>(null)
  const steps = shallowRef<readonly string[]>([])
  const grades = shallowRef<readonly NonNullable<Information['grades']>[string][]>([])
  const roles = shallowRef<NonNullable<Information['roles']>>([])
  const shortcuts = shallowRef<Partial<NonNullable<Information['shortcuts']>>>({})

  async function checkActivationKey(params: { code: string; school_id: number }): Promise<true> {
    const { data } = await RegistrationApi.getActivationKeySteps({ params })
    useRootStore().setSchool(data.user.school ?? null)
    steps.value = data.steps
    // somebody who is signed in may open the letter of another account, and go back
    const stored = me.value ? users.make(data.user) : users.replaceAll([data.user])[0]!
    // The switch comes before `user` is set: if it fails, `user` keeps its earlier value, though
    // the school and the steps are new already.
    if (data.user.locale) await switchLocale(data.user.locale)
    user.value = stored
    await getExtraInformation()
    return true
  }

  async function getExtraInformation(): Promise<void> {
    const { code, school_id, firstname, lastname, sex } = user.value ?? {}
    const { data } = await RegistrationApi.getInformation({ params: { code, school_id, firstname, lastname, sex } })
    // Only the values of the record are kept, its keys are dropped. A missing part becomes empty,
    // so nothing of an earlier answer lingers.
    grades.value = Object.values(data.grades ?? {})
    shortcuts.value = data.shortcuts ?? {}
    roles.value = data.roles ?? []
  }

  return {
    user,
    steps,
    grades,
    roles,
    shortcuts,
    checkActivationKey,
    getExtraInformation,
  }
})
