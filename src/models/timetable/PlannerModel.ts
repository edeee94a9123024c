import { shallowRef } from 'vue'
import type { Id } from '@/api/replies/timetable'
import { TimetableApi } from '@/api/TimetableApi'
import { attempt } from '@/core/http/attempt'
import type { CallOptions } from '@/core/http/http'
import { isRefused } from '@/core/http/requestError'
import { Records, type Definition } from '@/models/records/records'
import { batch } from '@/models/records/SortedList'
import { syncEntityFromCache } from '@/models/records/syncEntityFromCache'

/** The school and the version of its timetable that the planner has open. */
export const plannerHeaders = shallowRef<{ school: number | null; 'version-uuid': string | null }>({
  school: null,
  'version-uuid': null,
})

let queue: Promise<unknown> = Promise.resolve()

/** Sends changes of the plan in their order, each to the version that was open when it was made. */
export function send<Reply>(
  request: (options: CallOptions) => Promise<Reply>,
  headers = { ...plannerHeaders.value },
): Promise<Reply> {
  const sent = queue.then(() => request({ headers }))
  queue = sent.catch(() => {})
  return sent
}

/** What the planner has not taken, though the screen shows it: the last change of each record. */
const owed = new Map<string, () => Promise<unknown>>()
export const owesChanges = () => owed.size > 0
/** The screen is about to show what the planner has. */
export const forgetOwed = () => owed.clear()
/** Sends once more what the planner has not taken, of one version or of all. What it refuses holds up nothing else. */
export async function sendOwed(version?: string | null): Promise<void> {
  await queue
  const refusals: unknown[] = []
  for (const [key, push] of [...owed]) {
    if (version !== undefined && !key.startsWith(`${version} `)) continue
    try {
      await push()
    } catch (failure) {
      if (!isRefused(failure)) throw failure
      refusals.push(failure)
    }
  }
  if (refusals.length) throw refusals[0]
}

let untilSent = <Reply>(sent: Promise<Reply>): Promise<Reply> => sent
/** Handed over by the planner's store: the browser asks whoever closes the page while a change is on its way. */
export const connectPlanner = (to: typeof untilSent) => void (untilSent = to)

interface Planned<Edited> {
  /** address of the list that the school has published */
  fetchUrl?: () => string
  /** what the planner is sent of a row; all of it, unless told otherwise */
  body?: (row: Edited) => object
  /** Throws when the row must not be stored. */
  check?: (row: Edited) => void
  /** Drops what an update replaces. */
  clear?: (id: Id) => void
}

/**
 * The data from which timetables are made. A change shows at once and is sent to the planner on the way; the user hears what
 * the planner does not take.
 */
export class PlannerModel<Row extends { id: Id }, Sent extends object = Row, Edited extends Row = Row> extends Records<
  Row,
  Sent
> {
  constructor(
    definition: Definition<Row, Sent>,
    private readonly planned: Planned<Edited> = {},
  ) {
    super(definition)
  }

  async createAndPush(record: Omit<Edited, keyof Row> & Partial<Row>, { waitForServer = false } = {}): Promise<Row> {
    const row = { ...this.make(), ...record, id: record.id || crypto.randomUUID() } as Edited
    this.planned.check?.(row)
    if (waitForServer) await this.pushEntity(row, { isShown: false })
    else void attempt(() => this.pushEntity(row))
    return this.store(row)
  }

  /** Tells later whether the planner has taken it, as `deleteAndPush` does. */
  updateAndPush(record: Edited): Promise<boolean> {
    this.planned.check?.(record)
    const isTaken = attempt(() => this.pushEntity(record))
    batch(() => {
      this.planned.clear?.(record.id)
      this.store(record)
    })
    return isTaken
  }

  deleteAndPush(record: Row): Promise<boolean> {
    const isTaken = attempt(() => this.deleteEntity(record))
    this.delete(record.id)
    return isTaken
  }

  /** Fills the table with what the school has published. */
  fetchBySchool() {
    const url = this.planned.fetchUrl?.()
    if (!url) throw new Error(`No school publishes a list of ${this.name}`)
    return syncEntityFromCache<Row>(this, url)
  }

  /** As the planner has it now, unless somebody has deleted it there. */
  async fetchPresent(id: Id): Promise<Row | undefined> {
    await queue
    // what the planner has refused is only here, where its user is about to put it right
    if (owed.has(this.owedAs(id))) return this.find(id)
    const { data } = await send((options) => TimetableApi.getTimetableEditorCurrent(options))
    const rows = (data as Record<string, (Sent & { id: Id })[] | undefined>)[this.name]
    const now = rows?.find((row) => String(row.id) === String(id))
    return now && this.insertOrUpdate(now)[0]
  }

  pushEntity(record: Edited, { isShown = true } = {}) {
    const body = this.planned.body?.(record) ?? record
    return this.tell(record, (options) => TimetableApi.postTimetableEditorPushEntity(this.name, body, options), isShown)
  }

  deleteEntity(record: Row) {
    const key = this.owedAs(record.id)
    const shown = this.find(record.id)
    return this.tell(record, async (options) => {
      try {
        return await TimetableApi.postTimetableEditorPopEntity(this.name, record, options)
      } catch (failure) {
        if (isRefused(failure)) {
          // what may not be deleted is still there, also on the screen
          owed.delete(key)
          if (shown && key === this.owedAs(record.id)) this.store(shown as Edited)
        }
        throw failure
      }
    })
  }

  private tell<Reply>({ id }: Row, request: (options: CallOptions) => Promise<Reply>, isShown = true): Promise<Reply> {
    const headers = { ...plannerHeaders.value }
    const key = this.owedAs(id)
    const push = (): Promise<Reply> =>
      untilSent(
        send(async (options) => {
          // whoever waits for the answer shows nothing without it, and tries again by himself
          if (isShown) owed.set(key, push)
          const reply = await request(options)
          owed.delete(key)
          return reply
        }, headers),
      )
    return push()
  }

  private owedAs(id: Id): string {
    return `${plannerHeaders.value['version-uuid']} ${this.name} ${id}`
  }

  private store(row: Edited): Row {
    return this.insertOrUpdate(row as never)[0]!
  }
}
