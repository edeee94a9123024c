import type { Id } from '@/api/replies/timetable'
import { TimetableApi } from '@/api/TimetableApi'
import { attempt } from '@/core/http/attempt'
import { isRefused } from '@/core/http/requestError'
import { Records, type Definition } from '@/models/records/records'
import { batch } from '@/models/records/SortedList'
import { syncEntityFromCache } from '@/models/records/syncEntityFromCache'
import { currentPlan, withPlatformDays } from './plannerDays'
import { allAnswered, forgetOwed, isOwed, owedAs, send, sendChange } from './plannerQueue'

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
    await allAnswered()
    // what the planner has refused is only here, where its user is about to put it right
    if (isOwed(owedAs(this.name, id))) return this.find(id)
    const data = await send(currentPlan)
    const rows = (data as Record<string, (Sent & { id: Id })[] | undefined>)[this.name]
    const now = rows?.find((row) => String(row.id) === String(id))
    return now && this.insertOrUpdate(now)[0]
  }

  pushEntity(record: Edited, { isShown = true } = {}) {
    const body = withPlatformDays(this.name, this.planned.body?.(record) ?? record)
    return sendChange(
      owedAs(this.name, record.id),
      (options) => TimetableApi.postTimetableEditorPushEntity(this.name, body, options),
      isShown,
    )
  }

  deleteEntity(record: Row) {
    const key = owedAs(this.name, record.id)
    const shown = this.find(record.id)
    return sendChange(key, async (options) => {
      try {
        return await TimetableApi.postTimetableEditorPopEntity(this.name, withPlatformDays(this.name, record), options)
      } catch (failure) {
        if (isRefused(failure)) {
          // what may not be deleted is still there, also on the screen
          forgetOwed(key)
          if (shown && key === owedAs(this.name, record.id)) this.store(shown as Edited)
        }
        throw failure
      }
    })
  }

  private store(row: Edited): Row {
    return this.insertOrUpdate(row as never)[0]!
  }
}
