import { useForm } from 'vee-validate'
import { computed } from 'vue'
import { useRoute } from 'vue-router'
import { installValidation } from '@/core/utils/validation'
import { useRegistrationStore } from '@/store/registration'

/** Which of the steps, that the platform has chosen for an activation code, shows now. */
export function useCurrentStep() {
  const [route, registration] = [useRoute(), useRegistrationStore()]
  const steps = computed(() => registration.steps)
  const currentStepIndex = computed(() => steps.value.findIndex((step) => `register-${step}` === route.name))
  return { steps, currentStepIndex }
}

/** A step with its form: hands on what was entered once all of it is right. */
export function useRegistrationStep(updateNext: () => void) {
  installValidation()
  const form = useForm()

  async function validateFields(names: string[]): Promise<boolean> {
    const outcomes = await Promise.all(names.map((name) => form.validateField(name)))
    return outcomes.every(({ valid }) => valid)
  }
  const rvf = async () => void ((await form.validate()).valid && updateNext())

  return { ...useCurrentStep(), errors: form.errors, validate: form.validate, validateFields, rvf, updateNext }
}
