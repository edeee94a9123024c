import { shallowRef } from 'vue'
import { ManagementApi } from '@/api/ManagementApi'
import type { CsvMatch, CsvUser } from '@/api/replies/management'
import type { Person } from '@/api/replies/people'
import { isAsShown } from '@/core/http/saveChange'
import { useTask } from '@/core/http/useTask'
import { useManagementSchool } from '../../../shared/useManagementSchool'
import { useShrinkingList } from '../useShrinkingList'

/** Who becomes of whom. An account that was looked for may have a line of the list already. */
export interface Decision {
  user: Person
  action: 'KEEP' | 'DELETE' | 'MERGE'
  csvUser?: CsvUser | null
  linkedTo?: CsvUser | null
}

const fromEntry = (csv_user: CsvUser): CsvMatch => ({ user: null, action: 'NEW', csv_user })

/**
 * What remains between the accounts of a school and its new list: accounts that nobody on the list seems to have, or, for
 * new people, lines without an account. Each decision is stored at once.
 */
export function useMatches(forNewPeople: boolean, changed: () => unknown) {
  const { schoolUuid } = useManagementSchool()
  const idOf = ({ user, csv_user }: CsvMatch) => (forNewPeople ? csv_user!.uuid : user!.id)
  /** those that a link has put on the list, wherever they stand on the platform's pages */
  const freed = new Set<string | number>()
  const list = useShrinkingList<CsvMatch>({
    async fetch(page, search) {
      if (!forNewPeople) return ManagementApi.getCsvImportAutoMatchingUsersPaginated(schoolUuid, page, search, '0')
      const reply = await ManagementApi.getCsvImportUnmatchingUsersPaginated(schoolUuid, page, search)
      return { ...reply, data: reply.data?.map(fromEntry) }
    },
    isOpen: (row) => !freed.has(idOf(row)) && (!forNewPeople || row.action === 'NEW'),
    idsOf: (row) => [idOf(row)],
  })

  /** a link that would undo another one */
  const conflict = shallowRef<Decision>()
  const wouldUndo = ({ user, csvUser, linkedTo }: Decision) =>
    Boolean((csvUser?.user && csvUser.user.id !== user.id) || (linkedTo && linkedTo.uuid !== csvUser?.uuid))

  const send = ({ user: { id }, action, csvUser }: Decision) =>
    ({
      KEEP: () => ManagementApi.postCsvImportKeepUsers(schoolUuid, id),
      DELETE: () => ManagementApi.deleteCsvImportDeleteUser(schoolUuid, id),
      MERGE: () => ManagementApi.postCsvImportMergeUser(schoolUuid, id, { csv_uuid: csvUser!.uuid }),
    })[action]()

  /** One line belongs to one account: whoever had it before has none now, and other rows that name it know that. */
  function adjust(row: CsvMatch, { user, action, csvUser }: Decision): CsvMatch {
    const isMerged = action === 'MERGE'
    const isSameEntry = Boolean(csvUser) && row.csv_user?.uuid === csvUser!.uuid
    if (forNewPeople) {
      if (isSameEntry) return { user, action: isMerged ? 'MERGE' : 'NEW', csv_user: csvUser }
      return row.action === 'MERGE' && row.user?.id === user.id ? { ...row, action: 'NEW' } : row
    }
    if (row.user?.id === user.id) return { user: row.user, action, csv_user: isMerged ? { ...csvUser!, user } : null }
    if (isMerged && isSameEntry)
      return row.action === 'MERGE'
        ? { user: row.user, action: 'DELETE', csv_user: null }
        : { ...row, csv_user: { ...row.csv_user!, user } }
    const isFreed = row.csv_user?.user?.id === user.id
    return isFreed ? { ...row, csv_user: { ...row.csv_user!, user: null } } : row
  }

  /** Who loses his line to somebody else had none to settle before: he would leave without ever having been on the list. */
  function joinFreed({ user, csvUser, linkedTo }: Decision): void {
    const former = csvUser?.user
    const row = forNewPeople
      ? linkedTo && linkedTo.uuid !== csvUser?.uuid && fromEntry({ ...linkedTo, user: null })
      : former && former.id !== user.id && ({ user: former, action: 'DELETE', csv_user: null } satisfies CsvMatch)
    if (!row || list.rows.value.some((held) => idOf(held) === idOf(row))) return
    freed.add(idOf(row))
    list.rows.value = [...list.rows.value, row]
  }

  /** A colleague may have given the line of the list to somebody else by now. */
  async function upToDate(decision: Decision): Promise<Decision> {
    const { uuid, firstname, lastname } = decision.csvUser!
    const { data } = await ManagementApi.getCsvImportSearchUsers(schoolUuid, `${firstname} ${lastname}`)
    const csvUser = Object.values(data).find((line) => line.uuid === uuid)
    return csvUser ? { ...decision, csvUser } : decision
  }

  const chosen = ({ action, csv_user }: CsvMatch) => (action === 'MERGE' ? csv_user?.uuid : action === 'KEEP')
  /** A colleague may have decided about the account by now, and any other decision would undo that. */
  async function isStillOpen({ user }: Decision): Promise<boolean> {
    const row = list.rows.value.find((held) => held.user?.id === user.id)!
    let now = row
    const read = async () => {
      const { data } = await ManagementApi.getCsvImportSearchMatchingUsers(schoolUuid, user.meta?.displayname ?? '')
      now = data.find((match) => match.user?.id === user.id) ?? row
      return chosen(now)
    }
    const show = () => (list.rows.value = list.rows.value.map((held) => (held === row ? now : held)))
    return isAsShown(chosen(row), read, show)
  }

  const { run, isRunning } = useTask(async (wanted: Decision, isSure = false) => {
    if (!forNewPeople && !isSure && !(await isStillOpen(wanted))) return void changed()
    const decision = wanted.action === 'MERGE' && !isSure ? await upToDate(wanted) : wanted
    if (decision.action === 'MERGE' && !isSure && wouldUndo(decision)) {
      conflict.value = decision
      return
    }
    await send(decision)
    list.rows.value = list.rows.value.map((row) => adjust(row, decision))
    if (decision.action === 'MERGE') joinFreed(decision)
    changed()
  })

  let latest: Promise<void> | undefined
  function decide(...decision: Parameters<typeof run>): void {
    if (!isRunning.value) latest = run(...decision)
  }
  /** Passes when no decision is on its way. */
  const settled = async () => void (await latest)

  return { list, conflict, decide, isRunning, settled }
}
