import { ref, shallowRef } from 'vue'
import { ManagementApi } from '@/api/ManagementApi'
import type { Bulk, NewEntities } from '@/api/replies/management'
import { useTask } from '@/core/http/useTask'
import type { ChosenFile } from '@/kit/files/chosenFile'
import { useBulk } from '../../shared/accounts/bulks'
import { useUserList } from '../../shared/import/userList'
import { useManagementSchool } from '../../shared/useManagementSchool'
import { addToTimetable, lacksNothing, plansHere, refreshPlanner } from './newEntities'

/**
 * Makes accounts of a list. A school that plans here needs the list's classes and teachers in its timetable first: what is
 * missing there is shown, then added.
 */
export function useAccountsFromList(created: (bulk: Bulk) => void) {
  const { school, schoolUuid } = useManagementSchool()
  const { file, complaints, choose, remove, send } = useUserList()
  const missing = shallowRef<NewEntities>()
  const areAdded = ref(false)
  const isStatusOpen = ref(false)
  /** what the present run is about: another list may be chosen meanwhile */
  let list: ChosenFile | undefined

  async function isKnown(): Promise<boolean> {
    const reply = await send(
      (form, options) => ManagementApi.postCsvImportExtractTTEntities(schoolUuid, form, options),
      {},
      list,
    )
    if (!reply || lacksNothing(reply.data)) return Boolean(reply)
    areAdded.value = false
    missing.value = reply.data
    isStatusOpen.value = true
    return false
  }

  const create = useBulk(
    schoolUuid,
    async (of: ChosenFile) =>
      (await send((form, options) => ManagementApi.postCsvUsers(schoolUuid, form, options), {}, of))?.data,
    ({ name }) => name,
  )
  const { run, isRunning: isUploading } = useTask(async () => {
    // what the platform complains about shows below the file
    isStatusOpen.value = false
    if (plansHere(school.value) && !(await isKnown())) return
    const bulk = await create(list!)
    if (bulk) created(bulk)
  })

  const { run: addMissing, isRunning: isAdding } = useTask(async () => {
    await addToTimetable(school.value!, list!)
    areAdded.value = true
    void refreshPlanner(school.value!)
  })

  const begin =
    <Given extends unknown[]>(deed: (...given: Given) => void) =>
    (...given: Given) => {
      areAdded.value = false
      isStatusOpen.value = false
      deed(...given)
    }

  return {
    school,
    file,
    complaints,
    missing,
    areAdded,
    isStatusOpen,
    isUploading,
    isAdding,
    addMissing,
    choose: begin(choose),
    remove: begin(remove),
    upload() {
      if (!isUploading.value) list = file.value
      return run()
    },
    /** goes on with the list whose classes and teachers were added */
    goOn: run,
  }
}
