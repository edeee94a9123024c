import { useForm } from 'vee-validate'
import { computed, shallowReactive, shallowRef, type ShallowRef } from 'vue'
import type { Id } from '@/api/replies/timetable'
import { saveChange } from '@/core/http/saveChange'
import { notice } from '@/core/notices/notices'
import { t } from '@/core/text/texts'
import type { PlannerModel } from '@/models/timetable/PlannerModel'

interface Entry {
  id: Id
  shortcut: string | number | null
}

interface Options<Row> {
  /** what the form begins with */
  begin?: (row: Row) => Partial<Row>
  /** What the user left out follows from the rest, and perhaps from what the form began with. */
  complete?: (row: Row, before: Row) => Partial<Row>
  /** What nobody enters: it is made of the rest, also of what a colleague has changed. */
  derive?: (row: Row) => Partial<Row>
  /** New ones are called by their short name on the server too. */
  hasShortcutAsId?: boolean
  /** the field that says so when its value is taken */
  unique?: string
  /** Courses tell what is there already by themselves. */
  isTaken?: (row: Row) => boolean
}

const trimmed = <Row extends object>(row: Row): Row =>
  Object.fromEntries(
    Object.entries(row).map(([name, value]: [string, unknown]) => [
      name,
      typeof value === 'string' ? value.trim() : value,
    ]),
  ) as Row

/**
 * What all forms for base data have in common. They change a copy; saving shows at once and is sent on the way. Without an
 * entity they make a new one.
 */
export function useBasedataForm<Row extends Entry>(
  model: Pick<PlannerModel<Row, never>, 'all' | 'find' | 'fetchPresent' | 'updateAndPush' | 'deleteAndPush'> & {
    make: () => Row
  },
  entity: Row | null | undefined,
  close: () => void,
  {
    begin = () => ({}),
    complete = () => ({}),
    derive = () => ({}),
    hasShortcutAsId,
    unique = 'shortcut',
    isTaken,
  }: Options<Row> = {},
) {
  const form = useForm()
  const copyOf = (row: Row): Row => shallowReactive({ ...row, ...begin(row) })
  let before = entity ?? model.make()
  const localEntity: ShallowRef<Row> = shallowRef(copyOf(before))
  const isEditMode = computed(() => Boolean(localEntity.value.id))
  /** Two that an upload has named alike can still be changed. */
  const isDuplicate = ({ id, shortcut }: Row) =>
    !(id && shortcut === before.shortcut) &&
    model.all().some((other) => String(other.shortcut) === String(shortcut) && String(other.id) !== String(id))

  function idOf({ id, shortcut }: Row): Id {
    if (id) return id
    // a renamed one keeps the id that it had first
    const isFree = hasShortcutAsId && shortcut && !model.find(shortcut)
    return isFree ? shortcut : crypto.randomUUID()
  }

  /** It shows already. That it is stored is said once that is true. */
  async function tell(isStored: Promise<boolean>, what: 'saved' | 'deleted'): Promise<void> {
    if (await isStored) notice({ type: 'success', text: t(`management.entities.notify_entry_${what}`) })
  }

  const store = (row: Row) => ({ isStored: model.updateAndPush({ ...row, ...derive(row) }) })
  /** Colleagues plan with the same data: what they have changed since the form was opened stays. */
  const change = (written: Row) =>
    saveChange({
      before,
      written,
      async read() {
        const now = await model.fetchPresent(written.id)
        return now && { data: now, text: now.shortcut === null ? '' : String(now.shortcut) }
      },
      write: (joined) => Promise.resolve(store(joined)),
    })

  /** With `next` the form goes on with another new one. Says whether it was saved. */
  async function save(next = false): Promise<boolean> {
    const entered = trimmed(localEntity.value)
    const row = { ...entered, ...complete(entered, before) }
    if ((isTaken ?? isDuplicate)(row)) {
      if (!isTaken) form.setFieldError(unique, t('management.entities.notify_shortcut_duplicated'))
      return false
    }
    const saved = row.id ? await change(row) : store({ ...row, id: idOf(row) })
    if (!saved) return false
    if (next) {
      before = model.make()
      localEntity.value = copyOf(before)
      void tell(saved.isStored, 'saved')
    } else close()
    return true
  }

  function deleteEntity(): void {
    void tell(model.deleteAndPush(localEntity.value), 'deleted')
    close()
  }

  return { localEntity, isEditMode, save, deleteEntity }
}
