import { defineStore } from 'pinia'
import { shallowRef } from 'vue'
import { RegistrationApi, type Registration } from '@/api/RegistrationApi'
import { switchLocale } from '@/core/text/switchLocale'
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

  const SET_STEPS = (names: readonly string[]) => void (steps.value = names)
  const SET_USER = (registering: Registration | null) => void (user.value = registering)
  function SET_GENERAL_INFORMATION(information: Information): void {
    grades.value = Object.values(information.grades ?? {})
    shortcuts.value = information.shortcuts ?? {}
    roles.value = information.roles ?? []
  }

  async function checkActivationKey(params: { code: string; school_id: number }): Promise<true> {
    const { data } = await RegistrationApi.getActivationKeySteps({ params })
    useRootStore().SET_SCHOOL(data.user.school ?? null)
    SET_STEPS(data.steps)
    const [stored] = users.replaceAll([data.user])
    if (data.user.locale) await switchLocale(data.user.locale)
    SET_USER(stored!)
    await getExtraInformation()
    return true
  }

  async function getExtraInformation(): Promise<void> {
    const { code, school_id, firstname, lastname, sex } = user.value ?? {}
    const { data } = await RegistrationApi.getInformation({ params: { code, school_id, firstname, lastname, sex } })
    SET_GENERAL_INFORMATION(data)
  }

  return {
    user,
    steps,
    grades,
    roles,
    shortcuts,
    SET_STEPS,
    SET_USER,
    SET_GENERAL_INFORMATION,
    checkActivationKey,
    getExtraInformation,
  }
})
