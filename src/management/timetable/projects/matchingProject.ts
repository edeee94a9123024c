import type { VersionReply } from '@/api/replies/timetable'
import { getProjectName, type TimetableMeta } from '@/models/timetable/timetableMeta'

/** The first project that is named after the years in which these days lie. */
export const matchingProject = (
  projects: readonly VersionReply[],
  days: Pick<TimetableMeta, 'begins_at' | 'ends_at'>,
) => projects.find(({ name }) => name === getProjectName(days))
