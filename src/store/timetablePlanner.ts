import { defineStore } from 'pinia'
import { ref, shallowRef } from 'vue'
import type { VersionReply } from '@/api/replies/timetable'
import { TimetableApi } from '@/api/TimetableApi'
import { attempt } from '@/core/http/attempt'
import { isAsShown } from '@/core/http/saveChange'
import { useListener } from '@/core/utils/useListener'
import { reloadMe } from '@/models/people/account'
import { currentPlan } from '@/models/timetable/plannerDays'
import {
  emptyTimeTableEntities,
  plannedPlaces,
  shownPlaces,
  storePlannerEntities,
} from '@/models/timetable/plannerEntities'
import {
  connectPlanner,
  forgetOwed,
  owesChanges,
  plannerHeaders,
  send,
  sendOwed,
} from '@/models/timetable/plannerQueue'
import { suggestSchoolYearRange } from '@/models/timetable/schoolYearRange'
import { getProjectName, publishTimetable, timetable_meta, type TimetableMeta } from '@/models/timetable/timetableMeta'
import { uploading } from './unsent'

interface ForSchool {
  school_id?: number | null
}

connectPlanner(uploading)

/** Opens the projects of the planner, and changes between its data and those that the school has published. */
export const useTimetablePlannerStore = defineStore('timetablePlanner', () => {
  const projects = shallowRef<readonly VersionReply[]>([])
  /** The tables hold the data of the open project. Null until they were changed for the first time, or when that failed. */
  const timetableFromPlanner = ref<boolean | null>(null)
  // the plan shows what has failed as if it had arrived: whoever stays has it sent once more
  useListener(window, 'beforeunload', (event) => {
    if (!timetableFromPlanner.value || !owesChanges()) return
    event.preventDefault()
    void attempt(() => sendOwed())
  })

  /** The project in whose name the planner's requests go. */
  const chooseProject = ({ school_id, id }: Pick<TimetableMeta, 'school_id' | 'id'>) =>
    void (plannerHeaders.value = { school: school_id, 'version-uuid': id })

  let latest = 0
  /** what the present opening reads */
  let reading = new AbortController()
  const isOpening = ref(false)
  /** Passes when nothing is being opened any more. */
  let settled: Promise<unknown> = Promise.resolve()
  /** Begins to open something. What an earlier opening still waits for is of no use any more. */
  function opening<Result>(open: (isLatest: () => boolean) => Promise<Result>): Promise<Result> {
    const mine = ++latest
    // browsers ask the same question about another school only when the first is answered
    reading.abort()
    reading = new AbortController()
    isOpening.value = true
    const opened = open(() => mine === latest).finally(() => {
      if (mine === latest) isOpening.value = false
    })
    settled = opened.catch(() => {})
    return opened
  }

  let lists = 0
  /** The list that was asked for last is shown, also when an earlier one comes after it. */
  async function getTimetablePlannerVersion(
    { school_id }: ForSchool,
    signal?: AbortSignal,
  ): Promise<readonly VersionReply[]> {
    const mine = ++lists
    const { data } = await TimetableApi.getTimetableEditorVersion({ headers: { school: Number(school_id) }, signal })
    if (mine === lists) projects.value = data
    return data
  }

  async function fill(isLatest: () => boolean): Promise<void> {
    const { signal } = reading
    try {
      // what has not arrived so far would be gone, though its user has seen it in the plan
      await attempt(() => sendOwed())
      const data = await send((options) => currentPlan({ ...options, signal }))
      if (!isLatest()) return
      forgetOwed()
      storePlannerEntities(data)
      timetableFromPlanner.value = true
    } catch (failure) {
      if (isLatest()) timetableFromPlanner.value = null
      throw failure
    }
  }

  /** the project that was registered last, as far as we know */
  let registered: TimetableMeta['id'] | undefined
  /** Another try goes on where the first one has failed. */
  async function register(meta: TimetableMeta, name: string, copy_data_from_version?: string | null) {
    const isKnown =
      registered === meta.id &&
      (await getTimetablePlannerVersion(meta)).some(({ id }) => String(id) === String(meta.id))
    registered = meta.id
    if (isKnown) return
    // else the project of somebody from the staff would be one of his own school
    const headers = { school: Number(meta.school_id) }
    await TimetableApi.postTimetableEditorVersion({ id: meta.id, name, copy_data_from_version }, { headers })
  }

  async function create(meta: TimetableMeta, copyVersion: string | null | undefined, isLatest: () => boolean) {
    const name = getProjectName(meta)
    await register(meta, name, copyVersion)
    if (!isLatest()) return
    const before = plannerHeaders.value
    chooseProject(meta)
    try {
      await timetable_meta.createAndPush({ ...meta, name }, { waitForServer: true })
    } catch (failure) {
      if (isLatest()) plannerHeaders.value = before
      throw failure
    }
    if (!isLatest()) return
    emptyTimeTableEntities()
    await fill(isLatest)
    await getTimetablePlannerVersion(meta)
  }

  async function initiate({ school_id }: ForSchool, isLatest: () => boolean): Promise<void> {
    if (!school_id) throw new Error('The planner needs a school')
    const versions = await getTimetablePlannerVersion({ school_id }, reading.signal)
    if (!isLatest()) return
    if (!versions.length)
      return create(timetable_meta.make({ id: crypto.randomUUID(), school_id }), undefined, isLatest)
    const { name } = suggestSchoolYearRange()
    const newest = versions.reduce((latest, next) => ((next.name ?? '') > (latest.name ?? '') ? next : latest))
    const { id } = versions.find((version) => version.name === name) ?? newest
    await openVersion({ id, school_id }, isLatest)
  }

  async function openVersion(version: Pick<TimetableMeta, 'id' | 'school_id'>, isLatest: () => boolean) {
    emptyTimeTableEntities()
    chooseProject(version)
    await fill(isLatest)
  }

  const initManagementTimetableProject = (school: ForSchool) => opening((isLatest) => initiate(school, isLatest))

  const createTimetableProject = ({ timetableMeta, copyVersion }: NewProject) =>
    opening((isLatest) => create(timetableMeta, copyVersion, isLatest))

  const loadManagementTimetableProject = (version: Pick<TimetableMeta, 'id' | 'school_id'>) =>
    opening((isLatest) => openVersion(version, isLatest))

  /** Those of the open project, unless that belongs to another school. */
  const loadManagementTimetableEntities = ({ school_id }: ForSchool = {}) =>
    opening((isLatest) => {
      const { school } = plannerHeaders.value
      const isOpen = school && (!school_id || Number(school_id) === Number(school))
      return isOpen ? fill(isLatest) : initiate({ school_id }, isLatest)
    })

  async function switchTimeTableEntities({ toManagement, school_id }: ForSchool & { toManagement: boolean }) {
    const { school } = plannerHeaders.value
    if (timetableFromPlanner.value === toManagement && (!school_id || Number(school_id) === Number(school)))
      return void (await settled)
    // people without a plan to make lose nothing of what they have, such as the classes of their children
    if (!toManagement && !school && !isOpening.value) return
    await opening(async (isLatest) => {
      emptyTimeTableEntities()
      timetableFromPlanner.value = toManagement
      // the classes of a family come with the signed-in user only, everything else with the screen that shows it
      if (!toManagement) return reloadMe()
      try {
        await initiate({ school_id: school_id ?? school }, isLatest)
      } catch (failure) {
        if (isLatest()) timetableFromPlanner.value = null
        throw failure
      }
    })
  }

  /** Makes the open project the timetable that everybody sees. Others plan in it too: what nobody has seen stays unpublished. */
  async function publish(): Promise<boolean> {
    const { school: school_id, 'version-uuid': id } = plannerHeaders.value
    await sendOwed(id)
    const isSeen = await isAsShown(
      shownPlaces(),
      async () => plannedPlaces(await send(currentPlan)),
      () => loadManagementTimetableProject({ school_id, id: id! }),
    )
    if (isSeen) await publishTimetable()
    return isSeen
  }

  return {
    headers: plannerHeaders,
    projects,
    /** The tables are being filled. */
    isOpening,
    timetableFromPlanner,
    chooseProject,
    getTimetablePlannerVersion,
    initManagementTimetableProject,
    createTimetableProject,
    loadManagementTimetableProject,
    loadManagementTimetableEntities,
    emptyTimeTableEntities,
    switchTimeTableEntities,
    publish,
  }
})

interface NewProject {
  timetableMeta: TimetableMeta
  /** the version from which the new one takes its data */
  copyVersion?: string | null
}
