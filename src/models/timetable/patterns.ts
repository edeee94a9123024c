/*
 * Sets up the planner model for patterns, keyed by id and without a fetch address.
 */
import type { PatternReply } from '@/api/replies/timetable'
import { PlannerModel } from './PlannerModel'

export type Pattern = PatternReply

/** Weeks that alternate. */
export const patterns = new PlannerModel<Pattern>({
  name: 'patterns',
  key: 'id',
  // Each call makes its own patterns array and meta object.
  blank: () => ({
    id: '',
    school_id: null,
    name: '',
    shortcut: '',
    begins_at: null,
    ends_at: null,
    patterns: [],
    description: '',
    created_at: null,
    updated_at: null,
    meta: {},
  }),
})
