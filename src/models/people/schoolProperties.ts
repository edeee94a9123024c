/**
 * What an administrator switches on and off for his school: by category, in the order in which it is shown, with the
 * value that a new school begins with.
 */
export const schoolProperties = [
  { key: 'channels.messages.deletable', value: false, category: 'channels' },
  { key: 'channels.conferences', value: true, category: 'channels' },
  { key: 'channels.content_move.enabled', value: false, category: 'channels' },
  { key: 'channels.messages.translations.enabled', value: false, category: 'channels' },
  { key: 'channels.surveys', value: false, category: 'channels' },
  { key: 'users.students.contact.teachers', value: false, category: 'channels' },
  { key: 'users.parents.contact.teachers', value: false, category: 'channels' },
  { key: 'news.translations_disabled', value: false, category: 'channels' },
  { key: 'voice.enabled', value: false, category: 'channels' },
  { key: 'news.emergency_sms', value: false, category: 'channels' },
  { key: 'news.mail_complete_content', value: false, category: 'channels' },
  { key: 'calendars.enabled', value: false, category: 'channels' },
  { key: 'knocking.enabled', value: true, category: 'channels' },
  { key: 'users.names_locked', value: false, category: 'users' },
  { key: 'users.students.activation_code.hidden', value: false, category: 'users' },
  { key: 'users.grades_locked', value: false, category: 'users' },
  { key: 'users.hard_delete', value: false, category: 'users' },
  { key: 'users.logout_redirect', value: false, category: 'users' },
  { key: 'user.personal.data.deletion.enabled', value: false, category: 'users' },
  { key: 'timetables.periods', value: false, category: 'timetables' },
  { key: 'timetables.view.enabled', value: true, category: 'timetables' },
  { key: 'classbooks.enabled', value: true, category: 'timetables' },
  { key: 'sick-notes.enabled', value: true, category: 'timetables' },
  { key: 'sick_notes.parent_absence_notifications.enabled', value: false, category: 'timetables' },
  { key: 'classbooks.pdf.enabled', value: false, category: 'timetables' },
  { key: 'classbooks.absence_rights.enabled', value: false, category: 'timetables' },
  { key: 'channels.global_all.enabled', value: true, category: 'channel_types' },
  { key: 'channels.global_students.enabled', value: true, category: 'channel_types' },
  { key: 'channels.global_parents.enabled', value: true, category: 'channel_types' },
  { key: 'channels.global_teachers.enabled', value: true, category: 'channel_types' },
  { key: 'channels.grade_students_teachers.enabled', value: true, category: 'channel_types' },
  { key: 'channels.grade_parents_teachers.enabled', value: true, category: 'channel_types' },
  { key: 'channels.grade_teachers.enabled', value: true, category: 'channel_types' },
  { key: 'channels.course_parents.enabled', value: false, category: 'channel_types' },
  { key: 'channels.course_students.enabled', value: true, category: 'channel_types' },
  { key: 'users.is_trackable.enabled', value: true, category: 'other' },
  { key: 'kivoplus.enabled', value: false, category: 'other' },
  { key: 'faq.enabled', value: true, category: 'other' },
  { key: 'kivo_contact.support.enabled', value: true, category: 'other' },
  { key: 'fenra.room_booking.enabled', value: false, category: 'other' },
  { key: 'authenticator_app.enabled', value: false, category: 'other' },
  { key: 'static_notifications.enabled', value: false, category: 'other' },
] as const

/** The platform's own staff switch these. */
type InternalSwitch =
  | 'basic_admin_content_moderation'
  | 'channels'
  | 'channels.survey.multiple_questions'
  | 'deletion_pending_tab.enabled'
  | 'ldap.parents'
  | 'timetables.course_name_generation.enabled'
  | 'users.deletion_request.enabled'
  | 'users.usernames_locked'

/**
 * The names that `schoolHas` accepts. Those of the list come from its `as const`: without it,
 * `key` would widen to string, and a misspelt name would pass the type check. A new entry in the
 * list therefore needs no change here, and a removed one makes the type check fail wherever its
 * name is still used. The names in `InternalSwitch` have no category and no starting value. The
 * starting values do not reach `schoolHas` either: it reads only the school's own properties, so
 * 'channels.conferences' counts as off when the school's record lacks it, although the list says
 * true.
 */
export type SchoolSwitch = (typeof schoolProperties)[number]['key'] | InternalSwitch
