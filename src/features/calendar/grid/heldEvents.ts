import type { EventReply } from '@/api/replies/calendar'
import { same } from '@/core/utils/same'
import type { Span } from '@/kit/time-grid/span'
import { daysOf } from '../items/calendarItems'

function touches(event: EventReply, span: Span): boolean {
  const [first, last] = daysOf(event)
  return first <= span.ends_at && last >= span.begins_at
}

/** What is held once the platform has told all events of a span: there its answer is the truth. */
export function withReply(held: readonly EventReply[], reply: readonly EventReply[], span: Span): EventReply[] {
  const told = new Set(reply.map(({ id }) => id))
  const former = new Map(held.map((event) => [event.id, event]))
  const present = reply.map((event) => {
    const old = former.get(event.id)
    return same(old, event) ? old! : event
  })
  return [...held.filter((event) => !told.has(event.id) && !touches(event, span)), ...present].sort((one, other) =>
    String(one.begins_at).localeCompare(String(other.begins_at)),
  )
}
