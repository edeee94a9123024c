import { ref } from 'vue'
import { ChannelsApi } from '@/api/ChannelsApi'
import type { EventReply } from '@/api/replies/calendar'
import { forgetStored } from '@/core/http/cacheHttp'
import type { CallOptions } from '@/core/http/http'
import { storedPaths } from '@/core/http/storage'
import { Records } from '@/models/records/records'

export type CalendarEvent = Omit<EventReply, 'organizer' | 'participating_calendars'>

/** Makes new events. The calendar's views load and hold theirs by days. */
export const events = new Records<CalendarEvent>({
  name: 'events',
  key: 'id',
  blank: () => ({
    id: null,
    name: '',
    is_all_day: false,
    begins_at: null,
    ends_at: null,
    location: null,
    category: null,
    can: {},
    participants: null,
    participants_visible: null,
    participants_status: null,
    participants_status_visible: null,
    is_notifiable: true,
    description: null,
    description_rendered: null,
    files: null,
    channels: [],
    users: [],
    user: null,
  }),
})

/** How often events were changed, by which the calendar's views know that they are out of date. */
export const calendarChanges = ref(0)

/** The views load again, and none begins with a stored copy of what was: each day is in several. */
export async function tellViews(): Promise<void> {
  const [beginning = ''] = ChannelsApi.channelCalendarEventsByDateRangeGetUrl('', '').split('?')
  for (const path of await storedPaths(beginning)) await forgetStored(path)
  calendarChanges.value++
}

async function change(request: Promise<{ data: EventReply }>): Promise<EventReply> {
  const { data } = await request
  await tellViews()
  return data
}

/** Sends ids in the place of channels and users. */
type Sent = Partial<Omit<CalendarEvent, 'channels' | 'users'>> & { channels: number[]; users: number[] }

export const $create = (event: Sent) => change(ChannelsApi.postCreateCalendarEvent(event))
export const $update = (event: Sent & { id: number }) =>
  change(ChannelsApi.putUpdateCalendarSingleEvent(event.id, event))
/** `is_notifiable` tells the participants. */
export async function $delete(id: number, params: { is_notifiable: boolean }): Promise<void> {
  await ChannelsApi.deleteChannelCalendarEvent(id, params)
  await tellViews()
}

export const getCalendarEventById = (id: number, options?: CallOptions) =>
  ChannelsApi.getCalendarSingleEvent(id, options)
