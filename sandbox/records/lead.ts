import { uuid } from './uuid.ts'

/** A school that isn't on the platform yet, and how many people asked for it. */
const createLead = (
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
  visited_admin_count: 0,
  visited_teacher_count: visits[0],
  visited_student_count: visits[1],
  visited_parent_count: visits[2],
})
export type Lead = ReturnType<typeof createLead>

export const createLeads = () => [
  createLead(1, 'Schiller-Gymnasium', 'Marburg', [3, 12, 8]),
  createLead(2, 'Schillerschule', 'Kassel', [0, 0, 0]),
  createLead(3, 'Grundschule am Wald', 'Gießen', [1, 0, 5]),
]

export const leadRecord = (lead: Lead) => ({
  ...lead,
  visited_count:
    lead.visited_admin_count + lead.visited_teacher_count + lead.visited_student_count + lead.visited_parent_count,
})
