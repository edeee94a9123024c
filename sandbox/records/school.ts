import { uuid } from './uuid.ts'

export interface School {
  id: number
  uuid: string
  slink: string
  name: string
  city: string
}

export const createSchool = (id: number, slink: string, name: string, city: string): School => ({
  id,
  uuid: uuid('school', id),
  slink,
  name,
  city,
})

function schoolYear() {
  const today = new Date()
  const year = today.getFullYear() - (today.getMonth() < 7 ? 1 : 0)
  return {
    id: 1,
    key: String(year),
    begins_at: `${year}-08-01`,
    ends_at: `${year + 1}-07-31`,
    classbook: { id: 1, can: {} },
    meta: { shortname: `${year}/${year + 1}` },
  }
}

const plainRecord = (school: School) => ({
  ...school,
  type: { key: 'GYMNASIUM', level: 'SECONDARY' },
  state: 'ACTIVE',
  is_beta: false,
  is_partner: false,
  has_kivo: true,
  app_branding: 'FENRA',
})

/** What everybody may read, also before signing in. */
export const publicSchoolRecord = (school: School, origin: string) => ({
  ...plainRecord(school),
  can: { 'totp-2fa': 1 },
  meta: {
    external_identity_providers: [
      { description_name: 'Schulkonto', uri: `${origin}/sandbox/identity/login?client_id=kivo`, provider_icon: null },
    ],
  },
})

export const schoolRecord = (school: School) => ({
  ...plainRecord(school),
  can: { 'chat-translations': 1 },
  properties: { channels: '1', menu_type: 'chat', 'channels.survey.multiple_questions': '1' },
  /** The tabs of the application's navigation, such as "feed". Name each as soon as it leads somewhere. */
  meta: { footer_menu: [] as string[] },
  timetable: { can: {}, active_schoolyear_id: 1, schoolyears: [schoolYear()] },
})
