/**
 * A closed set, so that a misspelt name fails the type check.
 */
export type SkeletonType = 'list' | 'news' | 'chat' | 'calendar-list'
