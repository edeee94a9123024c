import { useForm } from 'vee-validate'
import { computed, ref } from 'vue'

/**
 * What is entered twice, so that nobody loses his account by a slip of the finger. Such a step has a form of its own:
 * the platform is asked first whether the name is free.
 */
export function useRepeated(before: string | null | undefined, entered: () => unknown, otherwise: () => string) {
  const form = useForm()
  const repeated = ref(before)
  const isSame = (text: string | null | undefined) => (Boolean(text) && text === entered()) || otherwise()
  // one line for both fields
  const error = computed(() => Object.values(form.errors.value).find(Boolean))
  const isRight = async () => (await form.validate()).valid
  return { repeated, isSame, error, isRight }
}
