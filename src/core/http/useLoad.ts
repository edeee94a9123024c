import { ref, shallowRef, watch } from 'vue'
import { faultOf, isRequestError, type Fault } from './requestError'

/** What a screen shows, loaded anew whenever it is about something else. Only the latest answer counts. */
export function useLoad<Of, Data>(of: () => Of, fetch: (of: Of) => Promise<Data>) {
  const data = shallowRef<Data>()
  const failed = ref<Fault | false>(false)
  let latest = 0

  async function load(): Promise<void> {
    const mine = ++latest
    failed.value = false
    try {
      const answer = await fetch(of())
      if (mine === latest) data.value = answer
    } catch (failure) {
      if (mine === latest) failed.value = faultOf(failure)
      if (!isRequestError(failure)) throw failure
    }
  }
  const loadOther = () => {
    data.value = undefined
    return load()
  }
  watch(of, loadOther, { immediate: true })
  return { data, failed, load }
}
