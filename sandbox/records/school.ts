import { clock } from '../clock.ts'
import { TABS } from '../built.ts'
import { uuid } from './uuid.ts'

export interface School {
  id: number
  uuid: string
  slink: string
  name: string
  city: string
  /** the edition in which it shows */
  app_branding: string
}

export const createSchool = (id: number, slink: string, name: string, city: string): School => ({
  id,
  uuid: uuid('school', id),
  slink,
  name,
  city,
  app_branding: 'FENRA',
})

/** The year in which the school year began, or another one so many years later. */
export function schoolYearKey(later = 0): string {
  const today = clock.today()
  return String(today.getFullYear() - (today.getMonth() < 7 ? 1 : 0) + later)
}

const schoolYear = (id: number, key: string) => ({
  id,
  key,
  begins_at: `${key}-08-01`,
  ends_at: `${Number(key) + 1}-07-31`,
  classbook: { id, can: {} },
  meta: { shortname: `${key}/${Number(key) + 1}` },
})

const plainRecord = (school: School) => ({
  ...school,
  type: { key: 'GYMNASIUM', level: 'SECONDARY' },
  state: 'ACTIVE',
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

export const schoolRecord = (school: School) => ({
  ...plainRecord(school),
  can: { 'chat-translations': 1, 'totp-2fa': 1 },
  properties: {
    channels: '1',
    menu_type: 'chat',
    'channels.survey.multiple_questions': '1',
    basic_admin_content_moderation: '1',
    'kivo_contact.support.enabled': '1',
    'users.deletion_request.enabled': '1',
    'users.is_trackable.enabled': '1',
  },
  meta: { footer_menu: TABS },
  timetable: {
    id: school.id,
    can: {},
    active_schoolyear_id: 2,
    schoolyears: [schoolYear(1, schoolYearKey(-1)), schoolYear(2, schoolYearKey())],
  },
})
