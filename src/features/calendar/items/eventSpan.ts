import { ChannelsApi } from '@/api/ChannelsApi'
import type { Span } from '@/kit/time-grid/span'

type Given = [from: string, to: string, fields?: string]
const times = ({ begins_at, ends_at }: Span, fields?: string): Given => [
  `${begins_at} 00:00:00`,
  `${ends_at} 23:59:59`,
  fields,
]

/** All events of a span, to the last second of its last day. */
export const fetchEvents = (span: Span, fields?: string) =>
  ChannelsApi.getChannelCalendarEventsByDateRangeGet(...times(span, fields))
export const eventsUrl = (span: Span, fields?: string) =>
  ChannelsApi.channelCalendarEventsByDateRangeGetUrl(...times(span, fields))
