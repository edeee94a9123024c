/*
 * Keeps for each school a flat list of switches that say which role has which permission in which
 * policy. Until a school saves a change, reading answers with defaults worked out from ACTORS and
 * PERMISSIONS; the first change stores the complete list for that school.
 */
import { Hono } from 'hono'
import { administered } from '../access.ts'
import { fieldsOf, objects, refuse, reply, text, type Sandbox } from '../requests.ts'
import { state } from '../state.ts'

interface Policy {
  validation_name: string
  policy_name: string
  configuration_name: string
  enabled: boolean
}

const view = ['view_policy', 'view_history']
const edit = ['create_policy', 'update_policy', 'delete_policy']
/**
 * The names are part of what clients send back: a change finds its switch by them.
 */
const PERMISSIONS: Record<string, string[]> = {
  HomeworkPolicy: [...view, ...edit],
  UserAbsencePolicy: [...view, 'view_parent_note', 'view_comment', 'view_statistics', ...edit, 'export_policy'],
  NoticePolicy: [...view, ...edit, 'export_policy'],
  EntryPolicy: ['view_entries', 'view_topic', 'view_topic_history', 'update_topic', 'export_policy'],
}
/** Who may what, until the school says otherwise. */
const ACTORS: Record<string, (permission: string) => boolean> = {
  hasGradeTeacher: () => true,
  hasCourseTeacher: () => true,
  // The rules see only the permission and not the policy, so a prefix covers each view permission
  // in all four policies.
  hasTeacherInGrade: (permission) => permission.startsWith('view'),
  hasStudent: (permission) => ['view_policy', 'view_entries', 'view_topic'].includes(permission),
  hasParent: (permission) => ['view_policy', 'view_entries', 'view_topic', 'view_parent_note'].includes(permission),
  hasSubstitutionTeacher: (permission) => permission.startsWith('view') || permission === 'update_topic',
}

/**
 * Crosses each role with each permission: 6 roles times 5 + 9 + 6 + 5 permissions make 150
 * switches, built anew on each call.
 */
const freshPolicies = (): Policy[] =>
  Object.entries(ACTORS).flatMap(([validation_name, isGranted]) =>
    Object.entries(PERMISSIONS).flatMap(([policy_name, permissions]) =>
      permissions.map((configuration_name) => ({
        validation_name,
        policy_name,
        configuration_name,
        enabled: isGranted(configuration_name),
      })),
    ),
  )

const policiesOf = state(() => new Map<number, Policy[]>())

/** What the class book of a school shows to whom. */
export default new Hono<Sandbox>()
  .get('/management/schools/:school/policies', (c) => {
    const { platform, school } = administered(c)
    return c.json(reply(policiesOf(platform).get(school.id) ?? freshPolicies()))
  })
  .post('/management/schools/:school/policies', async (c) => {
    const { platform, school } = administered(c)
    const sent = objects((await fieldsOf(c))['policies'])
    if (!sent.length) refuse(422, 'Es fehlt, was sich ändert.')
    // Starts from the stored list or the defaults, so switches that were not sent keep their
    // value. All three names have to match; entries that fit no switch are ignored, and of
    // duplicates the first counts. A match without enabled switches off.
    const policies = (policiesOf(platform).get(school.id) ?? freshPolicies()).map((policy) => {
      const names = ['validation_name', 'policy_name', 'configuration_name'] as const
      const change = sent.find((other) => names.every((name) => text(other[name]) === policy[name]))
      return change ? { ...policy, enabled: Boolean(change['enabled']) } : policy
    })
    policiesOf(platform).set(school.id, policies)
    return c.json(reply(policies))
  })
