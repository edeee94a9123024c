import { onBeforeUnmount, ref, shallowRef } from 'vue'
import { useRoute, useRouter } from 'vue-router'
import type { EventReply } from '@/api/replies/calendar'
import { useTask } from '@/core/http/useTask'
import { confirmModal } from '@/core/notices/confirmModal'
import { textsOf } from '@/core/text/texts'
import { useCalendarStore } from '@/store/calendar'
import { useCalendarEvent } from '../event/useCalendarEvent'
import { isChanged, newEvent, saveEvent, transformUserChannelParticipants, type EditedEvent } from './editedEvent'

/** The event that the address names, or a new one, from its first change until it is stored. */
export function useEditor() {
  const { t } = textsOf('calendar.event_creation.close_modal')
  const router = useRouter()
  const calendar = useCalendarStore()
  const { localEvent, isUnreachable, fetchEventById } = useCalendarEvent()

  const id = Number(useRoute().query['id']) || undefined
  const event = shallowRef<EditedEvent>()
  let before: EditedEvent
  const hasPendingChanges = ref(false)
  const begin = (edited: EditedEvent) => void (event.value = before = edited)

  const { run: load, isRunning: isLoading } = useTask(async () => {
    if (!id) return begin(newEvent())
    const handedOver = calendar.event
    if (handedOver?.id === id) return begin(transformUserChannelParticipants(handedOver as EventReply))
    await fetchEventById(id)
    if (localEvent.value) begin(transformUserChannelParticipants(localEvent.value))
  })
  void load()

  function updateEvent(edited: EditedEvent): void {
    hasPendingChanges.value = isChanged(edited, before)
    event.value = edited
  }

  /** Answers whether the platform has stored it. A refusal has been shown, and everything stays as it was entered. */
  const { run, isRunning: isSaving } = useTask(async (edited: EditedEvent) => {
    await saveEvent(edited)
    hasPendingChanges.value = false
    return true
  })
  const save = async () => Boolean(event.value && (await run(event.value)))

  let question: Promise<boolean> | undefined
  /** Asks before changes are lost. */
  async function mayLeave(): Promise<boolean> {
    if (!hasPendingChanges.value) return true
    question ??= confirmModal({
      title: t('title'),
      text: t('description'),
      okTitle: t('submit'),
      cancelTitle: t('cancel'),
    })
    const isConfirmed = await question
    question = undefined
    if (isConfirmed) hasPendingChanges.value = false
    return isConfirmed
  }

  // the back button too may close the editor; whoever is signed out has to go
  const stop = router.beforeEach((to) => 'event-creation' in to.query || Boolean(to.meta.isPublic) || mayLeave())
  onBeforeUnmount(() => {
    stop()
    calendar.event = null
  })

  return {
    event,
    isEditMode: Boolean(id),
    isLoading,
    isSaving,
    isUnreachable,
    hasPendingChanges,
    load,
    updateEvent,
    save,
    mayLeave,
  }
}
