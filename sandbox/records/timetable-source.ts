import type { Platform } from '../platform.ts'
import { state } from '../state.ts'
import { DAY, later, now, SECOND } from '../times.ts'

/** What the service that takes timetable files knows of a school. */
export interface TimetableSource {
  school_id: number
  /** signs the school in at the service */
  code: string
  /** the program that its timetable comes from */
  provider: string
  files: File[]
  /** when files came last */
  last_updated_at: string | null
  /** When they were taken over each time, by an upload or because somebody asked for it. That takes a moment. */
  processed: string[]
}

export const takeOver = (source: TimetableSource) => void source.processed.push(later(5 * SECOND))

/** How far the latest upload is. */
export function stateOf({ last_updated_at, processed }: TimetableSource) {
  const done = processed.filter((time) => time <= now())
  const meta = { state: done.length < processed.length ? 'PROCESSING' : done.length ? 'DONE' : 'NEW' }
  return { last_updated_at, processed_at: done.at(-1) ?? null, meta }
}

/** Schools that plan here have no files to bring. */
export const OWN_PLANNER = 'kivo-planner'

function createTimetableSource(school_id: number, provider: string, isNew: boolean): TimetableSource {
  const yesterday = provider === OWN_PLANNER || isNew ? null : later(-1.2 * DAY)
  return {
    school_id,
    code: crypto.randomUUID().slice(0, 8).toUpperCase(),
    provider,
    files: [],
    last_updated_at: yesterday,
    processed: yesterday ? [yesterday] : [],
  }
}

/** Of the service that takes timetable files: all schools that it knows, whose its tokens are, and who signed which in. */
export const timetableFilesOf = state(() => ({
  sources: [] as TimetableSource[],
  tokens: new Map<string, number>(),
  signedIn: new Map<number, number>(),
}))

/** The source of a school, which the service knows from the moment on at which somebody asks. */
export function sourceOf(platform: Platform, school_id: number): TimetableSource {
  const { sources } = timetableFilesOf(platform)
  const known = sources.find((source) => source.school_id === school_id)
  if (known) return known
  const school = platform.schools.find(({ id }) => id === school_id)
  const source = createTimetableSource(school_id, school?.provider ?? OWN_PLANNER, school?.state === 'ONBOARDING')
  sources.push(source)
  return source
}
