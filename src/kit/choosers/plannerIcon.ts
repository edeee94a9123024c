import { tableOf } from '@/models/records/records'

const icons: Record<string, string> = {
  teachers: 'icon-user-teacher',
  grades: 'icon-class',
  bookables: 'icon-key',
  subjects: 'icon-hashtag-o',
}

/** The icon of what a timetable is made of, for a `KivoSelect`. */
export const plannerIcon = (record: object) => icons[tableOf(record) ?? ''] ?? 'icon-timetable-o'
