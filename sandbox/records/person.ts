import { schoolRecord, type School } from './school.ts'
import { uuid } from './uuid.ts'

export interface Person {
  id: number
  uuid: string
  username: string
  password: string
  type: 'TEACHER' | 'STUDENT' | 'PARENT'
  /** in words */
  role: string
  sex: 'f' | 'm'
  firstname: string
  lastname: string
  locale: string
  school_id: number
  grade_id: number | null
  child_ids: number[]
  can: Record<string, 0 | 1>
}

const written: Record<string, string> = { ä: 'ae', ö: 'oe', ü: 'ue', ß: 'ss' }
const latin = (name: string) => name.replace(/[äöüß]/g, (letter) => written[letter]!)

export function createPerson(
  id: number,
  name: string,
  details: Pick<Person, 'type' | 'role' | 'sex'> & Partial<Person>,
): Person {
  const [firstname = '', lastname = ''] = name.split(' ')
  const writes = details.type === 'TEACHER' ? 1 : 0
  return {
    id,
    uuid: uuid('person', id),
    username: latin(`${firstname}.${lastname}`.toLowerCase()),
    password: 'kivo',
    firstname,
    lastname,
    locale: 'de',
    school_id: 3,
    grade_id: null,
    child_ids: [],
    ...details,
    can: { 'create-channel': writes, 'create-conversation': 1, ...details.can },
  }
}

export const displayname = ({ firstname, lastname }: Person) => `${firstname} ${lastname}`

/** A person as lists and messages show him to others. */
export const personRow = (person: Person) => ({
  id: person.id,
  uuid: person.uuid,
  type: person.type,
  sex: person.sex,
  firstname: person.firstname,
  lastname: person.lastname,
  salutation: person.sex === 'f' ? 'Frau' : 'Herr',
  school_id: person.school_id,
  grade_id: person.grade_id,
  state: 'ACTIVE',
  expire_at: null,
  can: {},
  meta: { displayname: displayname(person), subtitle: person.role, is_paused: false },
})

/** A person as he sees himself. */
export const userRecord = (person: Person, school: School) => ({
  ...personRow(person),
  shortcut_id: person.type === 'TEACHER' ? person.id : null,
  locale: person.locale,
  is_trackable: false,
  can: person.can,
  primary_role: { translated_description: person.role },
  properties: { is_ping_opted_out: false, 'users.hints.news.hidden': false },
  school: schoolRecord(school),
})
