import type { EntryReply } from '@/api/replies/classbook'

/** Where the class book says who belongs to the course of a lesson, if it has one. */
export const membersOf = ({ classbook_id, course_id }: EntryReply) =>
  course_id
    ? {
        name: 'classbook-entity-details-users',
        params: { classbook: classbook_id, entity: 'courses', id: course_id },
        query: { entity: 'courses' },
      }
    : undefined
