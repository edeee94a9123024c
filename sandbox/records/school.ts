import { schoolProperties } from '../../src/models/people/schoolProperties.ts'
import { clock } from '../clock.ts'
import { OWN_PLANNER } from './timetable-source.ts'
import { uuid } from './uuid.ts'

export interface School {
  id: number
  uuid: string
  slink: string
  name: string
  /** another name, for letters */
  name_alias: string
  shortcut: string
  city: string
  url: string
  locale: string
  type: { key: string; level: string; name: string }
  /** the edition in which it shows */
  app_branding: string
  /** "ONBOARDING" while it is being set up */
  state: 'ACTIVE' | 'ONBOARDING'
  /** what it has switched on and off */
  properties: Record<string, boolean | string>
  /** the calendar year in which its first school year on the platform began */
  began: number
  /** It changes when the school says so, and not by itself. */
  active_year_id: number
  deleted_years: number[]
  /** the program that its timetable came from at first */
  provider: string
}

export const SCHOOL_TYPES = [
  { key: 'GRUNDSCHULE', name: 'Grundschule', level: 'PRIMARY' },
  { key: 'GYMNASIUM', name: 'Gymnasium', level: 'SECONDARY' },
  { key: 'GESAMTSCHULE', name: 'Gesamtschule', level: 'SECONDARY' },
  { key: 'BERUFSSCHULE', name: 'Berufsschule', level: 'SECONDARY' },
  { key: 'KITA', name: 'Kita', level: 'KINDERGARDEN' },
]

/** The calendar year in which the present school year began, or another one so many years later. */
export function schoolYearStart(later = 0): number {
  const today = clock.today()
  return today.getFullYear() - (today.getMonth() < 7 ? 1 : 0) + later
}
const yearKey = (start: number) => `${start}-${start + 1}`
/** Such as "2026-2027". */
export const schoolYearKey = (later = 0) => yearKey(schoolYearStart(later))

/** What a school has that knows its way around here. */
const inUse: School['properties'] = {
  ...Object.fromEntries(schoolProperties.map(({ key }) => [key, true])),
  ...Object.fromEntries(
    [
      ...['news.translations_disabled', 'news.emergency_sms', 'news.mail_complete_content', 'users.names_locked'],
      ...['users.grades_locked', 'users.logout_redirect', 'users.students.activation_code.hidden'],
      ...['fenra.room_booking.enabled', 'static_notifications.enabled', 'channels.course_parents.enabled'],
      'classbooks.absence_rights.enabled',
    ].map((key) => [key, false]),
  ),
  menu_type: 'chat',
  channels: true,
  'channels.survey.multiple_questions': true,
  basic_admin_content_moderation: true,
  'users.deletion_request.enabled': true,
  'deletion_pending_tab.enabled': true,
}

/** What a school begins with. */
export const newSchoolProperties = (): School['properties'] => ({
  ...Object.fromEntries(schoolProperties.map(({ key, value }) => [key, value])),
  menu_type: 'chat',
  channels: true,
})

export function createSchool(
  id: number,
  slink: string,
  name: string,
  city: string,
  details: Partial<School> = {},
): School {
  return {
    id,
    uuid: uuid('school', id),
    slink,
    name,
    name_alias: '',
    shortcut: name.slice(0, 3).toUpperCase(),
    city,
    url: `https://${slink}.example`,
    locale: 'de',
    type: SCHOOL_TYPES[1]!,
    app_branding: 'FENRA',
    state: 'ACTIVE',
    properties: { ...inUse },
    began: schoolYearStart(-1),
    active_year_id: firstYear(id) + 1,
    deleted_years: [],
    provider: OWN_PLANNER,
    ...details,
  }
}

/** School years of all schools are numbered together; those of the Goethe-Schule begin at 1. */
const firstYear = (schoolId: number) => (schoolId === 3 ? 1 : schoolId * 100 + 1)

/** The years of a school, the oldest first. The next one is there from May on. */
export function schoolYearsOf({ id, began, deleted_years }: School) {
  const last = schoolYearStart([4, 5, 6].includes(clock.today().getMonth()) ? 1 : 0)
  return Array.from({ length: Math.max(1, last - began + 1) }, (_, index) => {
    const start = began + index
    const number = firstYear(id) + index
    return {
      id: number,
      key: yearKey(start),
      begins_at: `${start}-08-01`,
      ends_at: `${start + 1}-07-31`,
      classbook: { id: number },
      meta: { shortname: `${start}/${start + 1}`, displayname: `Schuljahr ${start}/${String(start + 1).slice(2)}` },
    }
  }).filter((year) => !deleted_years.includes(year.id))
}

const plainRecord = ({ properties: _, began: __, active_year_id: ___, deleted_years: ____, ...school }: School) => ({
  ...school,
  is_beta: false,
  is_partner: false,
  has_kivo: true,
})

/** Another origin for the browser, as servers of others have it. */
const elsewhere = (origin: string) => origin.replace('//localhost', '//127.0.0.1')

/** What everybody may read, also before signing in. */
export const publicSchoolRecord = (school: School, origin: string) => ({
  ...plainRecord(school),
  can: { 'totp-2fa': 1 },
  meta: {
    external_identity_providers: [
      {
        description_name: 'Schulkonto',
        uri: `${elsewhere(origin)}/sandbox/identity/login?client_id=kivo`,
        provider_icon: null,
      },
    ],
  },
})

/** A school as somebody sees it who may do something in its class books. */
export const schoolRecord = (school: School, classbookRights: Record<string, 0 | 1> = {}) => ({
  ...plainRecord(school),
  can: { 'chat-translations': 1, 'totp-2fa': 1 },
  // switches go over the wire as "1" and "0"
  properties: Object.fromEntries(
    Object.entries(school.properties).map(([name, value]) => [
      name,
      typeof value === 'string' ? value : String(Number(value)),
    ]),
  ),
  meta: { footer_menu: ['feed', 'timetable', 'channels', 'cloud', 'more'] },
  timetable: {
    id: school.id,
    provider: school.provider,
    can: {} as Record<string, 0 | 1>,
    active_schoolyear_id: school.active_year_id,
    schoolyears: schoolYearsOf(school).map((year) => ({
      ...year,
      classbook: { ...year.classbook, can: classbookRights },
    })),
  },
})
