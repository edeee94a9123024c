import { computed, nextTick, onBeforeUnmount, ref, toHandlerKey, watch, type VNode } from 'vue'
import { useRoute, useRouter, type RouteLocationNamedRaw } from 'vue-router'
import { SchoolApi } from '@/api/SchoolApi'
import { useLoad } from '@/core/http/useLoad'
import { textFor } from '@/core/text/texts'
import { rest } from '@/kit/pages/rest'
import { mySchool } from '@/models/people/me'
import { defaultRoute } from '@/store/session/defaultRoute'
import { useVideoStore } from '@/store/video'
import type { StepState } from '../../shared/stepState'
import { entryOf, standing } from './steps'

/** How far a new school has come, which the platform knows, and the way through the steps. */
export function useOnboarding(schoolUuid: string) {
  const route = useRoute()
  const router = useRouter()
  const video = useVideoStore()
  const isNew = mySchool.value?.state === 'ONBOARDING'
  if (!isNew) void router.replace(defaultRoute())
  const {
    data: steps,
    failed,
    load: readSteps,
  } = useLoad(
    () => schoolUuid,
    async (uuid) => (isNew ? (await SchoolApi.getOnboarding(uuid)).data : undefined),
  )
  const place = computed(() => standing(steps.value ?? {}, String(route.name)))

  /** Only the present step shows: those before it are put behind it, so that the way back leads through them. */
  const isArriving = ref(true)
  let isLeft = false
  onBeforeUnmount(() => (isLeft = true))
  async function arrive(): Promise<void> {
    const { completed, current } = place.value
    isArriving.value = true
    if (completed.length > 1)
      for (const step of completed) if (!isLeft && entryOf(step).name !== route.name) await router.push(entryOf(step))
    await nextTick()
    // it was meant for the screens that were passed
    video.blockForceOpen = false
    if (current && !isLeft) await router.push(entryOf(current))
    isArriving.value = false
  }
  const stopWaiting = watch(steps, (now) => {
    if (!now) return
    stopWaiting()
    void arrive()
  })

  const isBlocked = ref(true)
  const wasInOtherTab = ref(false)
  // before the new screen is built, which may free the way at once
  watch(
    () => route.name,
    (name) => {
      isBlocked.value = true
      const isKnown = !steps.value || place.value.isDone || name === 'onboarding-edit-school'
      if (isKnown || wasInOtherTab.value) video.blockForceOpen = true
    },
    { immediate: true },
  )
  const ownFilm = computed(() => {
    const plansHere = mySchool.value?.timetable?.provider === 'kivo-planner'
    return plansHere && String(route.name).includes('-users')
      ? textFor('onboarding.generateUsers.video_kivo_planner')
      : null
  })
  watch(ownFilm, (film) => (video.source = film), { immediate: true })
  onBeforeUnmount(() => (video.source = null))

  async function go(to: RouteLocationNamedRaw, isReplacing = false): Promise<void> {
    await (isReplacing ? router.replace(to) : router.push(to))
    rest()
  }
  async function nextStep(): Promise<void> {
    const { here, next } = place.value
    if (here) steps.value = { ...steps.value, [here]: true }
    wasInOtherTab.value = false
    await go(next, route.meta.skipHistory)
  }

  /** what the screens tell */
  const listeners: Record<string, (...given: never[]) => unknown> = {
    nextStep,
    next: () => (place.value.current && place.value.current !== 'PENDING' ? arrive() : nextStep()),
    toggleNav: ({ value }: StepState) => void (isBlocked.value = value),
    tabNavigated: () => void (wasInOtherTab.value = true),
    bulkGenerated: () => void readSteps(),
    async bulkReverted() {
      await readSteps()
      // the accounts have gone, also when nobody can say so
      if (failed.value && steps.value) steps.value = { ...steps.value, USER_UPDATED: false, meta: { bulk_uuid: '' } }
      const { current } = place.value
      if (current) await go(entryOf(current), true)
    },
    booked: readSteps,
  }
  /** Most screens have another life in the administration. Each gets what it has declared. */
  function wiringOf({ type }: VNode) {
    const { emits, props } = type as { emits?: string[]; props?: object }
    const heard = (emits ?? []).flatMap((name) => (listeners[name] ? [[toHandlerKey(name), listeners[name]]] : []))
    const given = props && 'bulkUuid' in props ? { bulkUuid: steps.value?.meta?.bulk_uuid ?? '' } : {}
    return { ...given, ...Object.fromEntries(heard) } as Record<string, unknown>
  }

  return {
    steps,
    failed,
    readSteps,
    place,
    isArriving,
    preventNext: computed(() => isBlocked.value && !place.value.isDone),
    nextStep,
    wiringOf,
  }
}
