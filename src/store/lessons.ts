import { defineStore } from 'pinia'
import { computed, shallowRef } from 'vue'
import type { LessonOfDay, LessonsReply } from '@/api/replies/timetable'
import { TimetableApi, type EntityType } from '@/api/TimetableApi'
import { fetchReply } from '@/core/http/cacheHttp'
import type { Reply } from '@/core/http/http'
import { deleteReply, storedPaths, storedReply, storeReply } from '@/core/http/storage'
import { d, dayjs } from '@/core/utils/dates'
import { same } from '@/core/utils/same'
import { takingPart, type SelectedEntity } from '@/models/timetable/displayEntities'
import { gridLessons, type GridLesson } from '@/models/timetable/gridLessons'

/** Whole weeks, from a Monday to a Sunday: "2027-03-01" to "2027-03-14". */
export interface Weeks {
  begins_at: string
  ends_at: string
}

interface Week {
  lessons: readonly LessonOfDay[]
  /** the number of the request that brought it, and 0 for a stored copy */
  request: number
  /** address and ETag of that reply, once the device has it: the same ones bring the same lessons */
  source: string | undefined
  /** when the plan had last been changed then */
  change: string | null
}

/** The lessons of each week, by its Monday. */
type LessonsOfWeeks = ReadonlyMap<string, LessonOfDay[]>

/** A week as the device keeps it. */
interface StoredWeek {
  data: LessonsReply
  source: string | undefined
}

export type TimetableOwner = SelectedEntity & { entity: EntityType }

/** The places of lessons in the grid, which asks for the same weeks again and again. */
interface Placed {
  /** whose timetable it is */
  selected: SelectedEntity | undefined
  weeks: WeakMap<readonly LessonOfDay[], readonly GridLesson[]>
}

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
function byWeek(lessons: readonly LessonOfDay[], mondays: string[]): LessonsOfWeeks {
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

/** Each week is stored at the address that would bring it alone: an old phone takes long to read all of a reply. */
const addressOf = ({ entity, id }: TimetableOwner, monday: string) =>
  TimetableApi.timetableSingleEntityTTRangeUrl(entity, id, monday, d.yearlong_month_date(dayjs(monday).add(6, 'day')))

/** Makes room: nobody looks for what has been over for weeks. */
async function deleteOld(): Promise<void> {
  const oldest = mondayOf(new Date(), -4)
  for (const path of await storedPaths('timetables/')) {
    const end = new URLSearchParams(path.split('?')[1]).get('ends_at')
    if (end && end < oldest) await deleteReply(path)
  }
}

/** The lessons of the timetable that is shown, week by week. */
export const useLessonsStore = defineStore('lessons', () => {
  const owner = shallowRef<TimetableOwner>()
  const weeks = shallowRef<ReadonlyMap<string, Week>>(new Map())
  /** when the plan on the screen had last been changed, as far as anybody knows */
  const substitutionChangeTime = shallowRef<string | null>(null)
  let requests = 0

  /** Turns to another timetable. Nothing stays of the former one, nor will its late replies count. */
  function choose(next: TimetableOwner): void {
    if (same(owner.value, next)) return
    owner.value = next
    weeks.value = new Map()
    substitutionChangeTime.value = null
  }

  /** A reply is the truth for its weeks, unless a later request was faster. A stored copy only fills what is missing. */
  function hold(brought: LessonsOfWeeks, from: Omit<Week, 'lessons'>): void {
    const { request, source, change } = from
    const news = [...brought].flatMap(([monday, lessons]): [string, Week][] => {
      const held = weeks.value.get(monday)
      if (held && (request === 0 || held.request > request)) return []
      const isKnown = held && ((source && held.source === source) || same(held.lessons, lessons))
      if (!isKnown) return [[monday, { lessons, ...from }]]
      // the same lessons stay the same rows, which nobody has to draw again
      if (!held.request || held.change !== change) return [[monday, { ...held, ...from }]]
      Object.assign(held, from)
      return []
    })
    if (!news.length) return
    const [first] = brought.keys()
    const isNear = ([monday]: [string, Week]) => Math.abs(dayjs(monday).diff(first, 'week')) < reach
    weeks.value = new Map([...[...weeks.value].filter(isNear), ...news])
  }

  /** Shows what the device has of a week, until the network answers. */
  async function fillWeek(date: string): Promise<void> {
    const own = owner.value
    const monday = mondayOf(date)
    if (!own || weeks.value.has(monday)) return
    const copy = await storedReply<StoredWeek>(addressOf(own, monday))
    if (own !== owner.value || !copy) return
    const { lessons, last_updated_at } = copy.data
    hold(new Map([[monday, lessons]]), { request: 0, source: copy.source, change: last_updated_at ?? null })
  }

  /** The same for a week and those beside it. */
  async function fillAround(date: string): Promise<void> {
    for (const step of [0, 1, -1]) await fillWeek(mondayOf(date, step))
  }

  /** Asks the server for some weeks. What is held of others stays. */
  async function load(span: Weeks): Promise<void> {
    const own = owner.value
    if (!own) return
    const request = ++requests
    if (request === 1) void deleteOld()
    const path = TimetableApi.timetableSingleEntityTTRangeUrl(own.entity, own.id, span.begins_at, span.ends_at)
    const weeksOf = ({ data }: Reply<LessonsReply>) => byWeek(data.lessons, mondaysOf(span))

    /** stays empty when the reply is not kept, so that the next one is */
    let source: string | undefined
    const reply = await fetchReply<LessonsReply>(path, {}, (news) => {
      const { etag } = news.headers
      source = etag && `${path} ${etag}`
      for (const [monday, lessons] of weeksOf(news)) {
        const held = own === owner.value ? weeks.value.get(monday) : undefined
        // the device has the same ones, or newer ones
        if (held && (held.request > request || (source && held.source === source))) continue
        const copy: StoredWeek = { data: { ...news.data, lessons }, source }
        void storeReply(addressOf(own, monday), copy)
      }
    })
    if (own === owner.value) hold(weeksOf(reply), { request, source, change: reply.data.last_updated_at ?? null })
  }

  /** Whether the server has told of a week and its neighbours. */
  const isLoaded = (date: string): boolean =>
    [-1, 0, 1].every((step) => Boolean(weeks.value.get(mondayOf(date, step))?.request))

  /** Whether there is anything to show of a week, be it old or new. */
  const isHeld = (date: string): boolean => weeks.value.has(mondayOf(date))

  /** When the plan had last been changed, as far as the lessons of a week know. Without lessons nobody knows. */
  const changeOf = (date: string) => weeks.value.get(mondayOf(date))?.change

  /** It may be known only after the lessons which teacher the owner is. */
  const placed = computed((before?: Placed): Placed => {
    const selected = takingPart(owner.value)
    return before && same(before.selected, selected) ? before : { selected, weeks: new WeakMap() }
  })
  function place(lessons: readonly LessonOfDay[]): readonly GridLesson[] {
    const { selected, weeks: known } = placed.value
    const items = known.get(lessons) ?? gridLessons(lessons, selected)
    known.set(lessons, items)
    return items
  }
  /** All that is held, with its places in the grid. */
  const all = computed(() => [...weeks.value.values()].flatMap(({ lessons }) => place(lessons)))
  /** The same for a week and its neighbours. */
  const around = (date: string): GridLesson[] =>
    [-1, 0, 1].flatMap((step) => place(weeks.value.get(mondayOf(date, step))?.lessons ?? []))

  return { owner, substitutionChangeTime, choose, fillWeek, fillAround, load, isLoaded, isHeld, changeOf, all, around }
})
