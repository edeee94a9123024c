import type { EventReply } from '@/api/replies/calendar'
import type { Reply } from '@/core/http/http'
import { storedReply } from '@/core/http/storage'
import { d, dayjs } from '@/core/utils/dates'
import type { GridView } from '@/kit/time-grid/pages'
import { spanAround, type Span } from '@/kit/time-grid/span'
import { eventsUrl } from '../items/eventSpan'

/**
 * The last answer that holds what a view shows. The address of the weeks around it changes every Monday, so one that was
 * asked for from a week nearby will do.
 */
export async function storedEvents(view: GridView): Promise<{ events: EventReply[]; span: Span } | undefined> {
  for (const weeks of view.viewType === 'month' ? [0] : [0, -1, 1, -2, 2, -3, 3]) {
    const span = spanAround({ ...view, startDate: d.yearlong_month_date(dayjs(view.startDate).add(weeks, 'week')) })
    const reply = await storedReply<Reply<EventReply[]>>(eventsUrl(span))
    if (reply) return { events: reply.data, span }
  }
  return undefined
}
