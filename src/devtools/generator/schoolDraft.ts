/*
 * Holds a developer's choices for a sample school and turns them into the request body that
 * creates it. `newDraft` gives the starting choices, `setSampleSchool` overwrites them from a
 * preset, and `bodyOf` builds the school through `newSchool` and adds a lead if one is wanted.
 * Users, timetable and provider are kept as places in option lists, so reordering a list changes
 * the defaults and what `isRefused` forbids.
 */
import type { SchoolDescription, SeedEvent, SeedProperties } from '@/api/sampleSchool'
import type { SampleLead, SampleSchoolBody } from '@/api/SampleSchoolApi'
import { KIVO_IDENTITY_PROVIDER } from '@/core/settings/constants'
import { DEFAULT_BRANDING } from '@/store/session/schoolBranding'
import { providerOptions, schoolSettings, timetableOptions, userOptions } from '../sample-school-seeds/schoolOptions'
import type { SchoolPreset } from '../sample-school-seeds/schoolPresets'

const LEAD_NAME = 'Non-Active Lead'

/** What a developer has chosen for his school. It can be made as it is. */
export const newDraft = () => ({
  /** places in the lists of options */
  selection: { usersIndex: 2, timetableIndex: 1, providerIndex: 4 },
  /** Where one has no value, the platform takes its own. */
  selectedSchoolProps: { ...schoolSettings },
  isOnboarding: false,
  hasLead: false,
  leadName: LEAD_NAME,
  hasContentModerationTools: false,
  hasDeeplTranslation: false,
  hasMultipleQuestionsSurvey: true,
  identityProvider: KIVO_IDENTITY_PROVIDER,
  schoolType: 'gymnasium',
  app_branding: DEFAULT_BRANDING as string,
  locale: 'de',
  menuType: 'chat',
  calendar_events: undefined as SeedEvent[] | undefined,
})
/**
 * Derived from `newDraft`, which is why `calendar_events` is cast there: a plain undefined would
 * allow no events later.
 */
export type SchoolDraft = ReturnType<typeof newDraft>

/** What a preset does not know, it switches off, but for what no preset is about. */
export function setSampleSchool(draft: SchoolDraft, preset: SchoolPreset): void {
  draft.selection = {
    usersIndex: preset.users,
    timetableIndex: preset.timetable,
    providerIndex: preset.provider,
  }
  draft.schoolType = preset.school_type
  draft.app_branding = preset.app_branding
  draft.hasLead = preset.hasLead ?? false
  // A copy, so that switching a property in the draft leaves the preset as it was.
  draft.selectedSchoolProps = { ...preset.schoolProperties }
  draft.hasContentModerationTools = preset.hasContentModerationTools ?? false
  draft.isOnboarding = preset.isOnboarding ?? false
  draft.locale = preset.locale
  draft.menuType = preset.menu_type
  // Undefined for a preset without events, which clears those of the preset chosen before.
  draft.calendar_events = preset.calendar_events
}

/** Timetables that name people or classes which these users lack, by their places in the lists. */
const refused: { users: number[]; timetables: number[] }[] = [
  { users: [0, 1, 4], timetables: [2] },
  { users: [0], timetables: [3] },
  { users: [0, 1, 2, 3, 4, 5], timetables: [7] },
  { users: [6], timetables: [1, 2, 3, 4, 5, 6] },
]
/**
 * Users 0 with timetable 3 meet the second row and are refused; users 1 with timetable 3 meet
 * none. `bodyOf` does not ask this, so it has to be asked before sending.
 */
export const isRefused = ({ usersIndex, timetableIndex }: SchoolDraft['selection']) =>
  refused.some(({ users, timetables }) => users.includes(usersIndex) && timetables.includes(timetableIndex))

/**
 * The selected properties are spread last and win over a computed one with the same key.
 */
const calculatedSchoolProperties = (draft: SchoolDraft): SeedProperties => ({
  'channels.messages.global_translations.enabled': Number(draft.hasDeeplTranslation),
  'channels.survey.multiple_questions': Number(draft.hasMultipleQuestionsSurvey),
  basic_admin_content_moderation: Number(draft.hasContentModerationTools),
  menu_type: draft.menuType,
  ...draft.selectedSchoolProps,
})

/**
 * Each index must lie within its list, or reading `.value` throws.
 */
export const newSchool = (draft: SchoolDraft): SchoolDescription => ({
  users: userOptions[draft.selection.usersIndex]!.value,
  timetable: timetableOptions[draft.selection.timetableIndex]!.value,
  provider: providerOptions[draft.selection.providerIndex]!.value,
  type_key: draft.schoolType,
  app_branding: draft.app_branding,
  properties: calculatedSchoolProperties(draft),
  state: draft.isOnboarding ? 'ONBOARDING' : null,
  locale: draft.locale,
  menuType: draft.menuType,
  lead: draft.hasLead ? 'Lead-School' : null,
  idm_provider_name: draft.identityProvider === KIVO_IDENTITY_PROVIDER ? null : draft.identityProvider,
  calendar_events: draft.calendar_events,
})

/**
 * `||` rather than `??`, so that a name which was cleared in the form also falls back to the
 * default.
 */
const nonActiveLead = ({ leadName }: SchoolDraft): SampleLead => ({
  name: leadName || LEAD_NAME,
  postalcode: '56000',
  city: 'Musterstadt',
  country: 'Germany',
  address: 'Number 1, Street 1, Code 1',
})

export const bodyOf = (draft: SchoolDraft): SampleSchoolBody => ({
  schools: { school: newSchool(draft) },
  leads: draft.hasLead ? { lead1: nonActiveLead(draft) } : {},
})
