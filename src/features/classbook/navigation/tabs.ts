import type { ClassbookEntityType } from '@/api/ClassbookApi'
import { t } from '@/core/text/texts'
import { can, type Permissions } from '@/core/utils/can'

interface Granted {
  can?: Permissions | null
}

const kinds: ClassbookEntityType[] = ['grades', 'courses', 'users']

/** What a class book lists for the signed-in user. */
export const mainEntityTabs = (classbook?: Granted) => kinds.filter((kind) => can(`view-${kind}`, classbook))

const entries = 'classbook.overview.entity_entries'
const details = 'classbook.overview.entity_details'

/** A part of what the class book has of a class, a course or a person. */
export interface SubTab {
  id: 'entries' | 'notices' | 'homeworks' | 'absences' | 'users' | 'statistics'
  route: string
  right: string
  icon: string
  text: string
  /** fits beside the others on a phone */
  shortText?: string
}

const subTabs = (): SubTab[] => [
  {
    id: 'entries',
    route: 'classbook-entity-entries-classes',
    right: 'view-entries',
    icon: 'icon-timetable',
    text: t(`${details}.overview.label`),
  },
  {
    id: 'notices',
    route: 'classbook-entity-entries-comments',
    right: 'view-notices',
    icon: 'icon-note',
    text: t(`${entries}.comments.label`),
    shortText: t(`${entries}.comments.label_mobile`),
  },
  {
    id: 'homeworks',
    route: 'classbook-entity-entries-homework',
    right: 'view-homeworks',
    icon: 'icon-file',
    text: t(`${entries}.homework.label`),
    shortText: t(`${entries}.homework.label_mobile`),
  },
  {
    id: 'absences',
    route: 'classbook-entity-details-absences',
    right: 'view-absences',
    icon: 'icon-table',
    text: t(`${details}.absences.label`),
  },
  {
    id: 'users',
    route: 'classbook-entity-details-users',
    right: 'view-members',
    icon: 'icon-user-teacher',
    text: t(`${details}.users.label`),
  },
  {
    id: 'statistics',
    route: 'classbook-entity-details-statistics',
    right: 'view-statistics',
    icon: 'icon-graph',
    text: t(`${details}.statistics.label`),
  },
]

export const subEntityTabs = (entity?: Granted) => subTabs().filter(({ right }) => can(right, entity))

/** The one that an address names, before it is known whether the user may see it. */
export const subTabOf = (address: unknown) => subTabs().find(({ route }) => route === address)
