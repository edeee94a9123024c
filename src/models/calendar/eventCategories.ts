/*
 * Lists the categories an event can have, each with the text key of its name and its icon, under a
 * key that equals its `id`.
 */
import type { Key } from '@/core/text/keys'

interface Category {
  id: string
  /** its name */
  value: Key
  icon: string
}

export const eventCategories: Readonly<Record<string, Category>> = {
  MEETING: { id: 'MEETING', value: 'calendar.event_creation.categories.categories.MEETING', icon: 'icon-calendar' },
  TRIP: { id: 'TRIP', value: 'calendar.event_creation.categories.categories.TRIP', icon: 'icon-Location' },
  EXAM: { id: 'EXAM', value: 'calendar.event_creation.categories.categories.EXAM', icon: 'icon-clock-dots' },
}
