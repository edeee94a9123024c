/*
 * Keeps the schools that people have asked for and shapes them for sales. createLead builds an
 * entry, and leadsOf holds the starting list as state of the platform. From there an entry goes
 * out either through leadRecord, with its visits summed, or through activationFields, which mixes
 * its name, uuid and branding with values that are the same for every lead.
 */
import { SCHOOL_TYPES } from './school.ts'
import { personRow, type Person } from './person.ts'
import { OWN_PLANNER } from './timetable-source.ts'
import { uuid } from './uuid.ts'
import { state } from '../state.ts'

/** A school that isn't on the platform yet, and how many people asked for it. */
export const createLead = (
  id: number,
  name: string,
  city: string,
  visits: [teacher: number, student: number, parent: number],
) => ({
  id,
  uuid: uuid('lead', id),
  name,
  city,
  slink: '',
  has_kivo: false,
  is_beta: false,
  is_partner: false,
  app_branding: 'FENRA',
  hubspot_id: `lead-${id}`,
  visited_other_count: 0,
  visited_teacher_count: visits[0],
  visited_student_count: visits[1],
  visited_parent_count: visits[2],
})
/**
 * Follows the factory, so a field added to createLead reaches leadRecord as well, which spreads
 * the whole lead.
 */
export type Lead = ReturnType<typeof createLead>

const createLeads = () => [
  createLead(1, 'Schiller-Gymnasium', 'Marburg', [3, 12, 8]),
  createLead(2, 'Schillerschule', 'Kassel', [0, 0, 0]),
  createLead(3, 'Grundschule am Wald', 'Gießen', [1, 0, 5]),
]

/**
 * The four counters are added up: the first lead gives 0 + 3 + 12 + 8 = 23. Without a person who
 * asks, `activate` is 0.
 */
export const leadRecord = (lead: Lead, asks?: Person) => ({
  ...lead,
  can: { activate: asks?.can['manage-kivo-sales'] ?? 0 },
  visited_count:
    lead.visited_other_count + lead.visited_teacher_count + lead.visited_student_count + lead.visited_parent_count,
})

/** Schools that aren't on the platform yet. */
export const leadsOf = state(() => ({ leads: createLeads() }))

/**
 * The second word of the name, in lower case, becomes the mailbox, so a name needs at least two
 * words.
 */
const contact = (id: string, name: string) => ({
  school_contact_id: id,
  school_contact_name: name,
  school_contact_email: `${name.split(' ')[1]!.toLowerCase()}@schule.example`,
  school_contact_gender: 'f',
})

/** What the sales records know of a school that is to be activated, and what there is to choose. */
export const activationFields = (lead: Pick<Lead, 'uuid' | 'name' | 'app_branding'>, staff: Person[]) => ({
  uuid: lead.uuid,
  name: lead.name,
  shortcut: lead.name.slice(0, 3).toUpperCase(),
  student_count: 640,
  teacher_count: 52,
  plz: '35037',
  app_branding: lead.app_branding,
  locale: 'DE',
  school_type: 'GYMNASIUM',
  timetable_provider: OWN_PLANNER,
  rollout_plan: 'FULL',
  associations: { contacts: [contact('crm-1', 'Ute Sander'), contact('crm-2', 'Marion Thiele')] },
  meta: { school_types: SCHOOL_TYPES, contact_persons: staff.map(personRow) },
})
