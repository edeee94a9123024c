import { computed, getCurrentScope, onBeforeUnmount, ref, shallowRef } from 'vue'
import { useRoute } from 'vue-router'
import type { EventReply } from '@/api/replies/calendar'
import { useSendOnce } from '@/core/http/sendOnce'
import { useTask } from '@/core/http/useTask'
import { useUnsaved } from '@/core/routing/useUnsaved'
import { useCalendarStore } from '@/store/calendar'
import { outlivePage } from '@/store/outlivePage'
import { userArrives } from '@/store/session/userArrives'
import { useCalendarEvent } from '../event/useCalendarEvent'
import {
  changeEvent,
  correctEvent,
  createEvent,
  findSaved,
  isChanged,
  newEvent,
  planOf,
  transformUserChannelParticipants,
  withPlan,
  type EditedEvent,
} from './editedEvent'

/** The event that the address names, or a new one, from its first change until it is stored. */
export function useEditor() {
  const calendar = useCalendarStore()
  const { localEvent, isUnreachable, fetchEventById } = useCalendarEvent()

  const id = Number(useRoute().query['id']) || undefined
  const event = shallowRef<EditedEvent>()
  let before: EditedEvent
  const hasPendingChanges = ref(false)
  const words = computed({
    get: () => ({ name: event.value?.name, description: event.value?.description }),
    set: (kept) => updateEvent({ ...event.value, ...kept } as EditedEvent),
  })
  // Words alone would come back to an event of today without guests. They are kept by themselves, and so come back also when
  // somebody else has moved the event meanwhile.
  const plan = computed({
    get: () => planOf(event.value!),
    set: (kept) => updateEvent(withPlan(event.value!, kept)),
  })
  const since = ref<string>()
  const scope = getCurrentScope()
  function begin(edited: EditedEvent): void {
    event.value = before = edited
    scope?.run(() => {
      outlivePage('calendar', String(id ?? 'new'), words, id ? { ...words.value } : undefined)
      outlivePage('calendar', `plan-${id ?? 'new'}`, plan, id ? plan.value : undefined)
      if (!id) outlivePage('calendar', 'sent', since)
    })
  }

  const { run: load, isRunning: isLoading } = useTask(async () => {
    // what a page has left belongs to somebody
    await userArrives(3000)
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

  const create = useSendOnce(createEvent, (_, sent) => findSaved(sent), correctEvent, since)
  /** Answers whether the platform has stored it. A refusal has been shown, and everything stays as it was entered. */
  const { run, isRunning: isSaving } = useTask(async (edited: EditedEvent) => {
    const saved = await (id ? changeEvent(id, before, edited) : create(edited))
    if (saved) hasPendingChanges.value = false
    return Boolean(saved)
  })
  const save = async () => Boolean(event.value && (await run(event.value)))

  const mayLeave = useUnsaved({
    hasChanges: () => hasPendingChanges.value,
    isSaving: () => isSaving.value,
    keeps: (to) => 'event-creation' in to.query,
  })
  onBeforeUnmount(() => void (calendar.event = null))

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
