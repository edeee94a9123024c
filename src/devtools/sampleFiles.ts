/** Files to try uploads with: what they are called, and where they lie below `samples/`. */
export type SampleFiles = Record<string, string>

const userLists: SampleFiles = {
  'User CSV': 'sample-users.csv',
  'User CSV for Indiware': 'sample-users-for-indiware.csv',
}
const timetable: SampleFiles = { 'Indiware TT': 'indiware-5-tt.xml' }
const substitutions = (cancelled: string, substituted: string): SampleFiles => ({
  [`Indiware VP - ${cancelled}`]: 'Vertretungsplan Schüler2021-08-02.xml',
  [`Indiware VP - ${substituted}`]: 'Vertretungsplan Schüler2021-08-03.xml',
  'Indiware VP - MOVED': 'Vertretungsplan Schüler2021-08-04.xml',
})

/** In columns, by what they are for. */
export const allFiles: SampleFiles[] = [
  userLists,
  { ...timetable, ...substitutions('CANCEL', 'SUB') },
  {
    'Virmo(1-4)': 'Primary(1-4).virmo',
    'Virmo(1-9)': 'Primary&Secondary(1-9).virmo',
    'Virmo 3': 'si_Višja_šola.virmo',
  },
]
export const fewFiles: SampleFiles[] = [{ ...timetable, ...userLists, ...substitutions('CANCELED', 'SUBSTITUTED') }]
