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

const createTimetableSource = (school_id: number): TimetableSource => ({
  school_id,
  code: crypto.randomUUID().slice(0, 8).toUpperCase(),
  provider: 'virmo-remote',
  files: [],
  processed_at: null,
})

/** Of the service that takes timetable files: all schools, and whose its tokens are. */
export const timetableFilesOf = state(({ schools }) => ({
  sources: schools.map(({ id }) => createTimetableSource(id)),
  tokens: new Map<string, number>(),
}))
