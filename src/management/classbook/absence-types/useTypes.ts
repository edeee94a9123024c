/*
 * Loads the reasons and the categories of one class book together and offers creating and removing
 * on top of that. Both changes go to the platform first and then call `load`, so the list comes
 * from the platform and is not patched locally. Without a class book id nothing is requested.
 */
import { ClassbookApi } from '@/api/ClassbookApi'
import type { AbsenceTypeReply } from '@/api/replies/classbook'
import { useSendOnce } from '@/core/http/sendOnce'
import { useLoad } from '@/core/http/useLoad'
import { useTask } from '@/core/http/useTask'

/** The reasons for absences in a class book, and their changes. Whatever was changed is loaded anew. */
export function useTypes(classbook: () => number | undefined, opened: (id: number) => void) {
  const { data, failed, load } = useLoad(classbook, async (id) => {
    if (!id) return undefined
    const [{ data: types }, { data: categories }] = await Promise.all([
      ClassbookApi.getAbsenceTypes(id),
      ClassbookApi.getAbsenceCategories(id),
    ])
    return { types, categories, meta: { show_groups: true } }
  })
  // The second function searches a fresh list for a reason with the same name and category; the
  // third writes both values over a reason that exists already.
  const createOnce = useSendOnce(
    async (name: string, category: string) =>
      (await ClassbookApi.postAbsenceTypes(classbook()!, { state: 'PENDING', category, name })).data,
    async (_, name, category) => {
      const { data: types } = await ClassbookApi.getAbsenceTypes(classbook()!)
      return types.find((type) => type.meta.name === name && type.category === category)
    },
    async (type, name, category) =>
      (await ClassbookApi.putAbsenceTypesById(classbook()!, type.id, { ...type, name, category })).data,
  )
  const { run: create, isRunning: isCreating } = useTask(async (name: string, category: string) => {
    const type = await createOnce(name, category)
    // Loading comes before `opened`, so the caller finds the new id in the list.
    await load()
    opened(type.id)
    return type
  })
  const { run: remove, isRunning: isRemoving } = useTask(async ({ id }: AbsenceTypeReply) => {
    await ClassbookApi.deleteAbsenceTypesById(classbook()!, id)
    await load()
  })
  return { choice: data, failed, load, create, isCreating, remove, isRemoving }
}
