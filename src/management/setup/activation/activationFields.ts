/*
 * Prepares what the form for activating a school works with. From the reply of the platform, one
 * function takes the values that are known already, and another builds the list of fields with
 * their choices. Some choices come with that reply, such as contacts and school types, others from
 * lists within the app. A school type without a name is shown by its key.
 */
import type { Activation, ActivationFields } from '@/api/LeadsApi'
import { brandingRegistry } from '@/core/editions/brandingRegistry'
import { localeGroups } from '@/core/text/locales'
import { textFor } from '@/core/text/texts'
import { timetableProviders } from '@/models/timetable/timetableProviders'

/**
 * Anything may be missing, since the sales records may have gaps and the two contacts are not
 * among the known values.
 */
export type Form = Partial<Activation>
export interface Choice {
  /**
   * Stands for the choice itself, while the name is what people read. Ids and the keys of objects
   * both serve here.
   */
  key: string | number
  name: string
}

/**
 * The same for each school, unlike the contacts, which come with the lead.
 */
const rolloutPlans: Choice[] = [
  { key: 'FULL', name: 'FULL' },
  { key: 'TEST_TEACHER_ONLY', name: 'Test nur Lehrer' },
  { key: 'TEST_TEACHER_CLASS_ONLY', name: 'Test nur Lehrer und klassen' },
]

/** What the sales records know already. */
export const knownOf = (fields: ActivationFields): Form => ({
  locale: fields.locale?.toLowerCase(),
  plz: fields.plz,
  student_count: fields.student_count,
  teacher_count: fields.teacher_count,
  app_branding: fields.app_branding,
  timetable_provider: fields.timetable_provider,
  rollout_plan: fields.rollout_plan,
  school_type: fields.school_type,
  name: fields.name,
  shortcut: fields.shortcut,
})

/** The fields in their order, with what there is to choose. */
export const fieldsOf = ({ associations, meta }: ActivationFields) =>
  [
    { name: 'name', optional: true },
    {
      name: 'contact_person_id',
      options: meta.contact_persons.map((person) => ({ key: person.id, name: person.meta.displayname ?? '' })),
    },
    {
      name: 'school_contact_id',
      options: associations.contacts.map((contact) => ({
        key: contact.school_contact_id,
        name: `${contact.school_contact_name} | ${contact.school_contact_email}`,
      })),
    },
    { name: 'rollout_plan', options: rolloutPlans },
    {
      name: 'timetable_provider',
      options: Object.entries(timetableProviders).flatMap(([key, { name, choosable }]) =>
        choosable ? { key, name } : [],
      ),
    },
    { name: 'school_type', options: meta.school_types.map(({ key = '', name = key }) => ({ key, name })) },
    { name: 'plz' },
    { name: 'student_count' },
    { name: 'teacher_count' },
    {
      name: 'locale',
      options: Object.keys(localeGroups).map((key) => ({ key, name: textFor(`global.locales_translation.${key}`) })),
    },
    {
      name: 'app_branding',
      options: Object.keys(brandingRegistry).map((key) => ({
        key,
        name: textFor(`branding.${key.toLowerCase()}.label`),
      })),
    },
    { name: 'comment', optional: true, multiline: true },
  ] as const
/**
 * Follows from the list above, so a new field there is known here at once. This needs its "as
 * const": without it, the names would widen to string, and a misspelt "plzz" would pass.
 */
export type FieldName = ReturnType<typeof fieldsOf>[number]['name']
