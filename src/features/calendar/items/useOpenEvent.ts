import { computed, ref } from 'vue'
import { useRoute, useRouter } from 'vue-router'
import { changeQuery } from '@/core/routing/changeQuery'
import { goBack } from '@/core/routing/goBack'

const key = 'eventDetailsView'
const wasOpenedHere = () => Boolean((history.state as { event?: boolean } | null)?.event)

/** The event whose details lie over the calendar. The back button closes them, and so does a reload. */
export function useOpenEvent() {
  const route = useRoute()
  const router = useRouter()
  const eventId = ref<number>()

  async function openEvent(id: number): Promise<void> {
    eventId.value = id
    const { params, query, hash } = route
    await router.push({ params, query: { ...query, [key]: 'true' }, hash, state: { event: true } })
  }
  async function closeEvent(): Promise<void> {
    // by the address itself
    if (!(key in route.query)) return
    if (wasOpenedHere()) await goBack(router)
    else await changeQuery(router, { [key]: undefined, id: undefined, 'event-creation': undefined })
  }
  void closeEvent()

  return { openId: computed(() => (key in route.query ? eventId.value : undefined)), openEvent, closeEvent }
}
