import { defineStore } from 'pinia'
import { computed, shallowRef } from 'vue'
import type { LessonOfDay, LessonsReply } from '@/api/replies/timetable'
import { TimetableApi, type EntityType } from '@/api/TimetableApi'
import { fetchReply } from '@/core/http/cacheHttp'
import type { Reply } from '@/core/http/http'
import { deleteReply, storedPaths, storedReply } from '@/core/http/storage'
import { d, dayjs } from '@/core/utils/dates'
import { same } from '@/core/utils/same'
import type { SelectedEntity } from '@/models/timetable/displayEntities'
import { gridLessons, type GridLesson } from '@/models/timetable/gridLessons'
import { useTimetableStore } from './timetable'

/** Whole weeks, from a Monday to a Sunday: "2027-03-01" to "2027-03-14". */
export interface Weeks {
  begins_at: string
  ends_at: string
}

interface Week {
  lessons: readonly LessonOfDay[]
  /** the number of the request that brought it, and 0 for a stored copy */
  request: number
  /** address and ETag of that reply: the same ones bring the same lessons */
  source?: string | undefined
}

export type TimetableOwner = SelectedEntity & { entity: EntityType }

/** Weeks that are farther away than this from the latest ones are forgotten: the grid tells weeks by their numbers. */
const reach = 25

const mondayOf = (date: string | Date, weeks = 0) =>
  d.yearlong_month_date(dayjs(date).startOf('isoWeek').add(weeks, 'week'))

function mondaysOf({ begins_at, ends_at }: Weeks): string[] {
  const mondays = [mondayOf(begins_at)]
  while (mondayOf(mondays.at(-1)!, 1) <= ends_at) mondays.push(mondayOf(mondays.at(-1)!, 1))
  return mondays
}

/** Where the device's days begin at another time than those of the school, a lesson may stand one day beside its weeks. */
function byWeek(lessons: readonly LessonOfDay[], mondays: string[]): Map<string, LessonOfDay[]> {
  const weeks = new Map(mondays.map((monday) => [monday, [] as LessonOfDay[]]))
  const mondayOfDay = new Map<string, string>()
  for (const lesson of lessons) {
    const begin = new Date(lesson.begins_at * 1000)
    const day = begin.toDateString()
    const monday = mondayOfDay.get(day) ?? mondayOf(begin)
    mondayOfDay.set(day, monday)
    const week = weeks.get(monday) ?? weeks.get(monday < mondays[0]! ? mondays[0]! : mondays.at(-1)!)!
    week.push(lesson)
  }
  return weeks
}

/** The grid asks for the same weeks again and again. */
const placed = new WeakMap<readonly LessonOfDay[], readonly GridLesson[]>()

/** The lessons of the timetable that is shown, week by week. */
export const useLessonsStore = defineStore('lessons', () => {
  const owner = shallowRef<TimetableOwner>()
  const weeks = shallowRef<ReadonlyMap<string, Week>>(new Map())
  /** the ETag of the reply that is stored from each address */
  const etags = new Map<string, string>()
  let requests = 0

  /** Turns to another timetable. Nothing stays of the former one, nor will its late replies count. */
  function choose(next: TimetableOwner): void {
    if (same(owner.value, next)) return
    owner.value = next
    weeks.value = new Map()
    etags.clear()
    tellChange(null)
  }

  /** A reply is the truth for its weeks, unless a later request was faster. A stored copy only fills what is missing. */
  function hold(path: string, { data, headers }: Reply<LessonsReply>, mondays: string[], request: number): void {
    const etag = headers?.['etag']
    const source = etag && `${path} ${etag}`
    if (etag) etags.set(path, etag)
    const news = [...byWeek(data.lessons, mondays)].flatMap(([monday, lessons]): [string, Week][] => {
      const held = weeks.value.get(monday)
      if (held && (request === 0 || held.request > request)) return []
      const isKnown = held && ((source && held.source === source) || same(held.lessons, lessons))
      if (!isKnown) return [[monday, { lessons, request, source }]]
      // the same lessons stay the same rows, which nobody has to draw again
      if (!held.request) return [[monday, { ...held, request, source }]]
      Object.assign(held, { request, source })
      return []
    })
    if (!news.length) return
    const isNear = ([monday]: [string, Week]) => Math.abs(dayjs(monday).diff(mondays[0], 'week')) < reach
    weeks.value = new Map([...[...weeks.value].filter(isNear), ...news])
  }

  function tellChange(time: string | null | undefined): void {
    const timetable = useTimetableStore()
    const change = time ? dayjs(time) : null
    if (!same(timetable.substitutionChangeTime, change)) timetable.substitutionChangeTime = change
  }

  /**
   * Shows what the device has of a week, until the network answers. The address of the lessons changes every Monday, so
   * any copy will do that holds the week, and the latest is the best.
   */
  async function fillFromStorage(date: string): Promise<void> {
    const own = owner.value
    const monday = mondayOf(date)
    if (!own || weeks.value.has(monday)) return
    const beginning = `${TimetableApi.timetableSingleEntityTTUrl(own.entity, own.id).slice(1)}?`
    const today = d.yearlong_month_date()
    for (const path of await storedPaths(beginning)) {
      const query = new URLSearchParams(path.slice(beginning.length))
      const copy = { begins_at: query.get('begins_at') ?? '', ends_at: query.get('ends_at') ?? '' }
      // nobody looks for it any more
      if (copy.ends_at < today && copy.ends_at < monday) void deleteReply(path)
      if (copy.begins_at > monday || copy.ends_at < monday) continue
      const reply = await storedReply<Reply<LessonsReply>>(path)
      if (own !== owner.value) return
      if (!reply) continue
      hold(path, reply, mondaysOf(copy), 0)
      const { substitutionChangeTime } = useTimetableStore()
      const { last_updated_at } = reply.data
      if (last_updated_at && !substitutionChangeTime?.isAfter(last_updated_at)) tellChange(last_updated_at)
      return
    }
  }

  /** Asks the server for some weeks. What is held of others stays. */
  async function load(span: Weeks): Promise<void> {
    const own = owner.value
    if (!own) return
    const request = ++requests
    const path = TimetableApi.timetableSingleEntityTTRangeUrl(own.entity, own.id, span.begins_at, span.ends_at)
    const reply = await fetchReply<LessonsReply>(path, {}, etags.get(path))
    if (own !== owner.value) return
    tellChange(reply.data.last_updated_at)
    hold(path, reply, mondaysOf(span), request)
  }

  /** Whether the server has told of a week and its neighbours. */
  const isLoaded = (date: string): boolean =>
    [-1, 0, 1].every((step) => Boolean(weeks.value.get(mondayOf(date, step))?.request))

  /** Whether there is anything to show of a week, be it old or new. */
  const isHeld = (date: string): boolean => weeks.value.has(mondayOf(date))

  function place(lessons: readonly LessonOfDay[]): readonly GridLesson[] {
    const items = placed.get(lessons) ?? gridLessons(lessons, owner.value)
    placed.set(lessons, items)
    return items
  }
  /** All that is held, with its places in the grid. */
  const all = computed(() => [...weeks.value.values()].flatMap(({ lessons }) => place(lessons)))
  /** The same for a week and its neighbours. */
  const around = (date: string): GridLesson[] =>
    [-1, 0, 1].flatMap((step) => place(weeks.value.get(mondayOf(date, step))?.lessons ?? []))

  return { owner, choose, fillFromStorage, load, isLoaded, isHeld, all, around }
})
