import { stored } from '@/core/utils/stored'

/** "list", "day", "week" or "month": how the calendar opens the next time. */
export const rememberedView = stored('calendar_view_type', '')
