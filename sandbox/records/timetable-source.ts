import { state } from '../state.ts'

/** What the service that takes timetable files knows of a school. */
export interface TimetableSource {
  school_id: number
  /** signs the school in at the service */
  code: string
  /** the program that its timetable comes from */
  provider: string
  files: File[]
  /** when files were taken over, by an upload or because somebody asked for it */
  processed_at: string | null
}

/** Schools that plan here have no files to bring. */
export const OWN_PLANNER = 'kivo-planner'

/** The program that a school began with. */
export const firstProvider = (school_id: number) => (school_id === 5 ? 'indiware-6' : OWN_PLANNER)

const createTimetableSource = (school_id: number): TimetableSource => ({
  school_id,
  code: crypto.randomUUID().slice(0, 8).toUpperCase(),
  provider: firstProvider(school_id),
  files: [],
  processed_at: null,
})

/** Of the service that takes timetable files: all schools that it knows, and whose its tokens are. */
export const timetableFilesOf = state(() => ({
  sources: [] as TimetableSource[],
  tokens: new Map<string, number>(),
}))

/** The source of a school, which the service knows from the moment on at which somebody asks. */
export function sourceOf(platform: Parameters<typeof timetableFilesOf>[0], school_id: number): TimetableSource {
  const { sources } = timetableFilesOf(platform)
  const known = sources.find((source) => source.school_id === school_id)
  if (known) return known
  const source = createTimetableSource(school_id)
  sources.push(source)
  return source
}
