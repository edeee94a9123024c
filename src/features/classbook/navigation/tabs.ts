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

export const subEntityTabs = (entity?: Granted): SubTab[] =>
  [
    {
      id: 'entries' as const,
      route: 'classbook-entity-entries-classes',
      right: 'view-entries',
      icon: 'icon-timetable',
      text: t(`${details}.overview.label`),
    },
    {
      id: 'notices' as const,
      route: 'classbook-entity-entries-comments',
      right: 'view-notices',
      icon: 'icon-note',
      text: t(`${entries}.comments.label`),
      shortText: t(`${entries}.comments.label_mobile`),
    },
    {
      id: 'homeworks' as const,
      route: 'classbook-entity-entries-homework',
      right: 'view-homeworks',
      icon: 'icon-file',
      text: t(`${entries}.homework.label`),
      shortText: t(`${entries}.homework.label_mobile`),
    },
    {
      id: 'absences' as const,
      route: 'classbook-entity-details-absences',
      right: 'view-absences',
      icon: 'icon-table',
      text: t(`${details}.absences.label`),
    },
    {
      id: 'users' as const,
      route: 'classbook-entity-details-users',
      right: 'view-members',
      icon: 'icon-user-teacher',
      text: t(`${details}.users.label`),
    },
    {
      id: 'statistics' as const,
      route: 'classbook-entity-details-statistics',
      right: 'view-statistics',
      icon: 'icon-graph',
      text: t(`${details}.statistics.label`),
    },
  ].filter(({ right }) => can(right, entity))
