import type {
  SeedCourse,
  SeedGrade,
  SeedLesson,
  SeedSchoolYear,
  SeedSlot,
  SeedTeacher,
  SeedTime,
} from '@/api/sampleSchool'
import type { seedCurrentSchoolYear } from './schoolYears'

type SchoolYear = typeof seedCurrentSchoolYear
type Span = [from: string, to: string]
type WriteTime = (time: string) => SeedTime

export const asText: WriteTime = (time) => `1970-01-01 ${time}:00`
export const asSeconds = (time: string) => {
  const [hours = 0, minutes = 0] = time.split(':').map(Number)
  return (hours * 60 + minutes) * 60
}

/** "08:00-08:45 08:50-09:35": the lessons of a day. */
export const spansOf = (times: string) => times.split(' ').map((span) => span.split('-') as Span)

/** The lessons of a day with the breaks between them, which are longer than the way to the next room. */
export function slotsOf(lessons: Span[], write: WriteTime = asText): SeedSlot[] {
  const slots: SeedSlot[] = []
  lessons.forEach(([from, to], index) => {
    const before = lessons[index - 1]?.[1]
    if (before && asSeconds(from) - asSeconds(before) > 10 * 60)
      slots.push({ name: '-', begins_at: write(before), ends_at: write(from), type: 'BREAK' })
    // the second one has no type, since the platform has to do without it too
    const type = index === 1 ? {} : { type: 'LESSON' as const }
    slots.push({ name: index + 1, begins_at: write(from), ends_at: write(to), ...type })
  })
  return slots
}

export const lessonAt = ([from, to]: Span, write: WriteTime = asText): SeedLesson => ({
  time_begins_at: write(from),
  time_ends_at: write(to),
})

/** From "MAT Mathe red, ART Kunst purple". */
export const subjectsOf = (subjects: string) =>
  byShortcut(subjects.split(', '), (subject) => {
    const [shortcut = '', name = '', color = ''] = subject.split(' ')
    return [shortcut, { shortcut, name, color }]
  })

const byShortcut = <Entry>(all: string[], entry: (text: string) => [key: string, entry: Entry]) =>
  Object.fromEntries(all.map(entry))

/** Each is its own key, unless another one stands before it: "t2-old=t1-old" has the shortcut "t1-old". */
const keyed = <Entry>(names: string, entry: (shortcut: string) => Entry) =>
  byShortcut(names.split(' ').filter(Boolean), (name) => {
    const [key = '', shortcut = key] = name.split('=')
    return [key, entry(shortcut)]
  })

export const roomsOf = (names: string) => keyed(names, (shortcut) => ({ shortcut }))

const inYear = (year?: SchoolYear) => (year ? { schoolyear_id: year.key } : {})

/** Classes belong to a school year, or to all of them. */
export const gradesOf = (names: string, year?: SchoolYear): Record<string, SeedGrade> =>
  keyed(names, (shortcut) => ({ shortcut, ...inYear(year) }))

/** Those of a school year have names too. */
export const teachersOf = (names: string, year?: SchoolYear): Record<string, SeedTeacher> =>
  keyed(names, (shortcut) => ({ shortcut, ...(year && { name: shortcut }), ...inYear(year) }))

interface YearLook {
  named?: boolean
  active?: boolean
}
export const yearOf = (
  { key, begins_at, ends_at, name }: SchoolYear,
  { named = true, active = true }: YearLook = {},
): Record<string, SeedSchoolYear> => ({
  [key]: { begins_at, ends_at, ...(named && { name }), ...(active && { is_active: true as const }) },
})

/** From "5a 6a; AR JLP; D101": classes, teachers and rooms. */
export function courseOf(who: string, details: Omit<SeedCourse, 'grades' | 'teachers' | 'bookables'>): SeedCourse {
  const [grades = [], teachers = [], bookables = []] = who.split(';').map((part) => part.split(' ').filter(Boolean))
  return { grades, teachers, bookables, ...details }
}
