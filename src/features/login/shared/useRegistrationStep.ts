import { useForm } from 'vee-validate'
import { computed } from 'vue'
import { useRoute } from 'vue-router'
import { useRegistrationStore } from '@/store/registration'

/** What the pages of a registration have in common. `goOn` hands what was entered to the wizard around them. */
export function useRegistrationStep(goOn: () => void) {
  const route = useRoute()
  const registration = useRegistrationStore()
  const form = useForm()

  const steps = computed(() => registration.steps)
  const currentStepIndex = computed(() => steps.value.findIndex((step) => `register-${step}` === route.name))

  /** Goes on when all fields are valid; else they say what is wrong. */
  async function rvf(): Promise<void> {
    if ((await form.validate()).valid) goOn()
  }

  async function validateFields(names: string[]): Promise<boolean> {
    const results = await Promise.all(names.map((name) => form.validateField(name)))
    return results.every(({ valid }) => valid)
  }

  return { steps, currentStepIndex, rvf, validateFields }
}
