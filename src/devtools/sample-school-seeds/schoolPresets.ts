/*
 * Describes whole schools as rows of data: three places in the lists of schoolOptions, and the
 * plain values that go with them. The function preset fills in what a usual school has and then
 * lays the exceptions over it. That last step replaces whole fields and merges nothing, so a
 * school that differs in one property has to spread standard or basic first. No row holds users or
 * lessons itself, and a reordered list in schoolOptions changes what the rows mean.
 */
import type { SeedEvent, SeedProperties } from '@/api/sampleSchool'
import { sampleCalendarEvents } from './calendarEvents'
import { switchedOn } from './schoolOptions'

/** A whole school at a press. What it does not say is off. */
export interface SchoolPreset {
  /**
   * Has to be unique, as the tests look a preset up by it and take the first match.
   */
  title: string
  /** places in `userOptions`, `timetableOptions` and `providerOptions` */
  users: number
  timetable: number
  provider: number
  school_type: string
  menu_type: string
  app_branding: string
  locale: string
  /**
   * An object given here takes the place of the default as a whole; its keys are not added to
   * those of standard.
   */
  schoolProperties: SeedProperties
  /**
   * Left undefined rather than false by the presets that don't need it, as are the optional fields
   * below.
   */
  isOnboarding?: boolean
  hasLead?: boolean
  hasContentModerationTools?: boolean
  /**
   * Goes together with 'calendars.enabled', which both standard and basic leave off; the one
   * preset with events turns it on.
   */
  calendar_events?: SeedEvent[]
}

/**
 * One object shared by the presets that bring no properties of their own, so it must not be
 * changed in place.
 */
const standard = switchedOn(
  'classbooks.enabled',
  'channels.conferences',
  'knocking.enabled',
  'sick-notes.enabled',
  'timetables.view.enabled',
  'faq.enabled',
  'channels.surveys',
  'users.is_trackable.enabled',
)

/**
 * Switches on the same eight keys as standard, but writes out fourteen others as false where
 * standard leaves them away.
 */
const basic: SeedProperties = {
  'users.students.contact.teachers': false,
  'users.parents.contact.teachers': false,
  'users.names_locked': false,
  'classbooks.enabled': true,
  'channels.messages.deletable': false,
  'channels.conferences': true,
  'kivoplus.enabled': false,
  'knocking.enabled': true,
  'timetables.periods': false,
  'users.students.activation_code.hidden': false,
  'sick-notes.enabled': true,
  'news.translations_disabled': false,
  'users.grades_locked': false,
  'voice.enabled': false,
  'news.emergency_sms': false,
  'users.hard_delete': false,
  'calendars.enabled': false,
  'channels.content_move.enabled': false,
  'timetables.view.enabled': true,
  'faq.enabled': true,
  'channels.surveys': true,
  'users.is_trackable.enabled': true,
}

/**
 * The eight keys of standard, with classbooks and sick notes turned to false.
 */
const messenger: SeedProperties = {
  'classbooks.enabled': false,
  'sick-notes.enabled': false,
  ...switchedOn('channels.conferences', 'knocking.enabled', 'timetables.view.enabled', 'faq.enabled'),
  ...switchedOn('channels.surveys', 'users.is_trackable.enabled'),
}

/**
 * The same as messenger, plus 'users.grades_locked'.
 */
const fromOutside: SeedProperties = {
  'classbooks.enabled': false,
  'sick-notes.enabled': false,
  ...switchedOn('users.grades_locked', 'faq.enabled', 'channels.conferences', 'knocking.enabled'),
  ...switchedOn('timetables.view.enabled', 'channels.surveys', 'users.is_trackable.enabled'),
}

/** People, timetable and its source by their places, and what differs from a usual school. */
function preset(title: string, places: [number, number, number], other: Partial<SchoolPreset> = {}): SchoolPreset {
  // The order matters and the compiler can't help with it, since all three are numbers.
  const [users, timetable, provider] = places
  // The exceptions come last so that they win over the defaults. SickNotesSchool shows the cost:
  // given only { 'classbooks.enabled': false }, it would lose the seven other properties of
  // standard.
  return {
    title,
    users,
    timetable,
    provider,
    school_type: 'gymnasium',
    menu_type: 'chat',
    app_branding: 'DEFAULT',
    locale: 'de',
    schoolProperties: standard,
    ...other,
  }
}

/**
 * For example, [2, 1, 4] means 'Basic Types', 'Small' and 'Kivo-Planner'. Some titles are also
 * keys in sampleSchools, but the two are described separately, and a change here doesn't reach the
 * school there.
 */
export const presets: SchoolPreset[] = [
  preset('BasicSchool', [2, 1, 4], { schoolProperties: basic }),
  preset('BasicSchoolWithEvents', [2, 1, 4], {
    schoolProperties: { ...basic, 'calendars.enabled': true },
    calendar_events: sampleCalendarEvents,
  }),
  preset('BasicSchoolWithLead', [2, 1, 4], { hasLead: true }),
  preset('BasicSchoolWaterfallSearch', [4, 1, 4]),
  preset('UserEdgeCase', [5, 1, 4]),
  preset('onboardingSchoolIndiware', [0, 0, 2], { isOnboarding: true }),
  preset('onboardingSchoolKivoPlanner', [0, 0, 4], { isOnboarding: true }),
  preset('virmoSchool', [1, 0, 6]),
  preset('indiware5School', [1, 0, 2]),
  preset('zovarur6SchoolLite', [1, 0, 1], { menu_type: 'zovarur-lite' }),
  preset('aSc', [1, 0, 0]),
  preset('turboPlanner', [1, 0, 5]),
  preset('oldSchoolyear', [2, 5, 4]),
  preset('MonitorSchool', [2, 3, 4]),
  preset('ClassbookSchool', [3, 2, 4]),
  preset('ClassbookOnlySchool', [3, 2, 4], { menu_type: 'classbook-only' }),
  preset('PeriodsSchool', [1, 0, 4], { schoolProperties: { ...standard, 'timetables.periods': true } }),
  preset('SickNotesSchool', [3, 2, 4], { schoolProperties: { ...standard, 'classbooks.enabled': false } }),
  preset('TurkishSchool', [2, 1, 4], { locale: 'tr' }),
  preset('KitaSchoolYearChanged', [6, 7, 4], {
    school_type: 'kita',
    schoolProperties: { ...standard, 'channels.content_move.enabled': true },
  }),
  preset('PrimarySchool', [2, 1, 4], { school_type: 'grundschule' }),
  preset('sevenDaysWeekSchool', [2, 4, 4], { school_type: 'grundschule' }),
  preset('YAXMessengerSchool', [2, 1, 4], {
    school_type: 'grundschule',
    menu_type: 'no-timetable',
    app_branding: 'YAX',
    schoolProperties: messenger,
  }),
  preset('WebVirmoSchool', [7, 0, 7], {
    menu_type: 'no-timetable',
    app_branding: 'VIRMO',
    schoolProperties: fromOutside,
  }),
]
