/*
 * Mounts a small form with one field and drives `useRegistrationStep` from outside, through
 * variables that the two setups fill in. It first checks the position among the steps, then that
 * the callback waits for a valid field.
 */
import { useField } from 'vee-validate'
import { expect, it, vi } from 'vitest'
import { defineComponent } from 'vue'
import { open } from '@tests/open'
import { useRegistrationStore } from '@/store/registration'
import { useRegistrationStep } from './useRegistrationStep'

it('knows its place, and goes on with valid fields only', async () => {
  const goOn = vi.fn()
  let step!: ReturnType<typeof useRegistrationStep>
  let name!: ReturnType<typeof useField<string>>
  const Field = defineComponent(() => {
    name = useField<string>('name', (value) => Boolean(value))
    return () => null
  })
  const Page = defineComponent({
    components: { Field },
    // `void` lets setup return nothing, so that the template is rendered.
    setup: () => void (step = useRegistrationStep(goOn)),
    template: '<Field />',
  })
  const { router } = await open(Page)
  useRegistrationStore().$patch({ steps: ['credentials', 'email'], user: { code: 'leni23456789' } })
  await router.push('/goethe/registration/email')
  // The route is "register-email", and "email" is second in the list, which gives index 1.
  expect(step.currentStepIndex.value).toBe(1)

  await step.rvf()
  // The name is still empty, so the callback has not run and the check of the single field fails
  // too.
  expect([goOn.mock.calls.length, await step.validateFields(['name'])]).toEqual([0, false])
  name.value.value = 'Anna'
  await step.rvf()
  expect(goOn).toHaveBeenCalledOnce()
})
