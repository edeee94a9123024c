/*
 * Joins the row types of the seven base data lists, so that one table and one search can work with
 * whichever kind is open.
 */
import type { Bookable } from '@/models/timetable/bookables'
import type { Course } from '@/models/timetable/courses'
import type { Grade } from '@/models/timetable/grades'
import type { Holiday } from '@/models/timetable/holidays'
import type { Subject } from '@/models/timetable/subjects'
import type { Teacher } from '@/models/timetable/teachers'
import type { Time } from '@/models/timetable/times'

export type BaseDataRow = Teacher | Grade | Bookable | Subject | Time | Course | Holiday
