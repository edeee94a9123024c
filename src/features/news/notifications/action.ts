import { appConstants } from '@/core/settings/appConstants'
import type { Message } from '@/models/chat/message'

const { sourceTypes, staticListItemActions } = appConstants.notificationCentre

interface Action {
  type: string
  /** where it leads */
  action: string | null
}

export const isCalendarEvent = ({ target_type }: Message) => target_type?.toUpperCase() === sourceTypes.CALENDAR_EVENT

/** What a tap on a notification does. The platform sends an empty list for nothing. */
export const actionOf = ({ actions }: Message): Action | undefined =>
  (actions as Record<string, Action> | null)?.[staticListItemActions.TYPE_KEY]
