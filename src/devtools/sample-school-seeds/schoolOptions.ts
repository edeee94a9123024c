/*
 * Holds what can be chosen when a sample school is put together by hand, and the property sets to
 * start from. The lists of users, timetables and providers carry finished values and are addressed
 * by place, which is how the presets refer to them, so their order is part of the contract. The
 * other lists are made of value and label pairs and reach the outside through selects, each with
 * the field it belongs to. Those field names are not all spelled as in SchoolPreset: menuType here
 * is menu_type there.
 */
import type { SeedProperties, TimetableSeed, UserSet } from '@/api/sampleSchool'
import { brandingRegistry } from '@/core/editions/brandingRegistry'
import { KIVO_IDENTITY_PROVIDER } from '@/core/settings/constants'
import { complexTimetableSeed } from './complexTimetable'
import {
  kitaTimetableSeed,
  oldAndNewSchoolYearTimetableSeed,
  oldSchoolYearTimetableSeed,
  sevenDaysWeekTimetableSeed,
  smallTimetableSeed,
} from './smallTimetables'
import { userPresets } from './userPresets'
import { wholeSampleTimetableSeed } from './wholeSampleTimetable'

/** One of a few things, of which one is chosen by its place in the list. */
export interface Choice<Value> {
  caption: string
  /**
   * The finished thing itself, not a key to it, so whoever picks the same choice twice gets the
   * same object.
   */
  value: Value
}

/**
 * New entries belong at the end. One put before 'Kita User' would take place 6, and the preset
 * KitaSchoolYearChanged would then get the wrong people without a type error. The tests also want
 * an administrator first in each set, and 36 users at place 4.
 */
export const userOptions: Choice<UserSet>[] = [
  { caption: 'Admin Only', value: userPresets.adminOnly },
  { caption: 'All Account Types', value: userPresets.allAccountTypes },
  { caption: 'Basic Types', value: userPresets.basic },
  { caption: 'Classbook User', value: userPresets.classbook },
  { caption: 'Whole Grade (5a)', value: userPresets.whole5a },
  { caption: 'All Variations', value: userPresets.all },
  { caption: 'Kita User', value: userPresets.kita },
  { caption: 'WebVirmo Users', value: userPresets.WebVirmoUsers },
  { caption: 'IDM Users', value: userPresets.IdmUsers },
]

/**
 * Places count from 0, so 'Small' is 1 and 'Complex' is 3. The first value and the one for edge
 * cases hold just a flag and no lessons, unlike the imported seeds.
 */
export const timetableOptions: Choice<TimetableSeed>[] = [
  { caption: 'Empty', value: { empty_timetable: true } },
  { caption: 'Small', value: smallTimetableSeed },
  { caption: 'Whole Sample', value: wholeSampleTimetableSeed },
  { caption: 'Complex', value: complexTimetableSeed },
  { caption: '7DaysWeek', value: sevenDaysWeekTimetableSeed },
  { caption: 'old and new School year', value: oldAndNewSchoolYearTimetableSeed },
  { caption: 'old School year', value: oldSchoolYearTimetableSeed },
  { caption: 'Full Edge cases', value: { edge_cases: true } },
  { caption: 'Kita (schoolyear changed)', value: kitaTimetableSeed },
]

/**
 * The strings match those that sampleSchools passes as provider, so a renamed value has to change
 * there too.
 */
export const providerOptions: Choice<string>[] = [
  { caption: 'ASC', value: 'asc' },
  { caption: 'ZOVARUR 6', value: 'zovarur-6' },
  { caption: 'Indiware 5', value: 'indiware-5' },
  { caption: 'Fenra', value: 'fenra' },
  { caption: 'Kivo-Planner', value: 'kivo-planner' },
  { caption: 'Turbo-Planner', value: 'turbo-planner' },
  { caption: 'Virmo', value: 'virmo' },
  { caption: 'WebVirmo', value: 'web-virmo' },
  { caption: 'Generic API', value: 'generic-api' },
]

/**
 * Turns { de: 'German' } into [{ value: 'de', label: 'German' }]. The order of writing is kept,
 * except that keys which look like whole numbers would move to the front.
 */
const options = (labels: Record<string, string>) => Object.entries(labels).map(([value, label]) => ({ value, label }))

/**
 * The keys are what gets stored. The presets write gymnasium, kita and grundschule as plain
 * strings, so renaming one of these here has to be followed there by hand.
 */
const schoolTypeOptions = options({
  kita: 'Kindergarden',
  grundschule: 'Primary',
  gymnasium: 'Secondary',
  hauptschule: 'Hauptschule',
  realschule: 'Realschule',
  gesamtschule: 'Gesamtschule',
  sonderschule: 'Sonderschule',
  foerderschule: 'Foerderschule',
  gemeinschaftsschule: 'Gemeinschaftsschule',
  berufsschule: 'Berufsschule',
  waldorfschule: 'Waldorfschule',
  fachschule: 'Fachschule',
  kolleg: 'Kolleg',
  mittelschule: 'Mittelschule',
  fachakademi: 'Fachakademi',
  volksschule: 'Volksschule',
  oberschule: 'Oberschule',
  sekundarschule: 'Sekundarschule',
  sprachenschule: 'Sprachenschule',
  uni: 'Uni',
  hochschule: 'Hochschule',
  company: 'Company',
})

/**
 * Follows the registry, so a new branding turns up here by itself, with its key as the label. The
 * presets name DEFAULT, YAX and VIRMO without a check against it.
 */
const brandings = Object.keys(brandingRegistry).map((key) => ({ value: key, label: key }))

/**
 * The computed key keeps the first value in step with the constant of the settings; the others are
 * spelled out here.
 */
const identityProviders = options({
  [KIVO_IDENTITY_PROVIDER]: 'Kivo',
  RAZ: 'Berliner Schulportal',
  Microsoft: 'Microsoft',
  SOLVANTIX: 'Solvantix',
})

const localeOptions = options({
  de: 'German',
  en: 'English',
  es: 'Spanish',
  tr: 'Turkish',
  uk: 'Ukrainian',
  fr: 'French',
  it: 'Italian',
})

/**
 * Each of the four occurs in a preset, with chat as the one that preset() falls back on.
 */
const menuTypes = options({
  chat: 'Standard',
  'no-timetable': 'No Timetable',
  'zovarur-lite': 'ZoVarur Lite',
  'classbook-only': 'Classbook Only',
})

/** Each sets the field of the school that it names. */
export const selects = [
  { field: 'locale', title: 'Locale', options: localeOptions },
  { field: 'menuType', title: 'Menu-Type', options: menuTypes },
  { field: 'schoolType', title: 'Schooltype', options: schoolTypeOptions },
  { field: 'app_branding', title: 'Branding', options: brandings },
  { field: 'identityProvider', title: 'Identity provider', options: identityProviders },
] as const

/** All of these switched on. */
export const switchedOn = (...keys: string[]): SeedProperties => Object.fromEntries(keys.map((key) => [key, true]))

/** What is on at first. */
export const schoolSettings = switchedOn(
  'calendars.enabled',
  'classbooks.enabled',
  'classbooks.pdf.enabled',
  'classbooks.absence_rights.enabled',
  'channels.conferences',
  'knocking.enabled',
  'sick-notes.enabled',
  'sick_notes.parent_absence_notifications.enabled',
  'timetables.view.enabled',
  'faq.enabled',
  'channels.surveys',
  'users.is_trackable.enabled',
)
