import { ManagementApi } from '@/api/ManagementApi'
import type { NewEntities } from '@/api/replies/management'
import { ifPossible } from '@/core/http/attempt'
import type { ChosenFile } from '@/kit/files/chosenFile'
import type { School } from '@/models/people/schools'
import { useTimetablePlannerStore } from '@/store/timetablePlanner'
import { sendList } from '../../shared/import/userList'

type Planning = Pick<School, 'id' | 'uuid'>

/** Other schools bring their classes and teachers from the program in which they plan. */
export const plansHere = (school: Pick<School, 'timetable'> | undefined) =>
  school?.timetable?.provider === 'kivo-planner'

export const lacksNothing = ({ grades, teachers }: NewEntities) =>
  !Object.keys(grades).length && !Object.keys(teachers).length

/** Adds the classes and teachers of a list that the timetable lacks, and publishes it. */
export const addToTimetable = ({ uuid }: Planning, list: ChosenFile) =>
  sendList((form, options) => ManagementApi.postCsvImportPublishTimetable(uuid, form, options), list)

/** Shows what was added, unless the tables hold the published timetable: pages of the planner fill them when they open. */
export async function refreshPlanner({ id }: Planning): Promise<void> {
  const planner = useTimetablePlannerStore()
  if (planner.timetableFromPlanner) await ifPossible(() => planner.loadManagementTimetableEntities({ school_id: id }))
}
