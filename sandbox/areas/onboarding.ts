/*
 * Reports which first steps a school has done and lets its administration declare the school
 * ready. Both routes work on the one record that onboardingOf holds for the school; the planner's
 * publishing ticks off steps through finish.
 */
import { Hono } from 'hono'
import { administered } from '../access.ts'
import { onboardingOf } from '../records/onboarding.ts'
import { OWN_PLANNER, sourceOf } from '../records/timetable-source.ts'
import { caller, one, reply, type Sandbox } from '../requests.ts'

/** How far a new school has come with its first day. */
export default new Hono<Sandbox>()
  .get('/schools/:school/onboarding', (c) => {
    const { platform } = c.var
    const person = caller(c)
    // People see the progress of their own school; manage-kivo opens that of the others.
    const isOwn = ({ id }: { id: number }) => Boolean(person.school_id === id || person.can['manage-kivo'])
    const school = one(c, platform.schools, 'school', 'Diese Schule gibt es nicht.', isOwn)
    const { done, bulk_uuid } = onboardingOf(platform, school.id)
    // a timetable comes from a file, or is made here
    const foreign = sourceOf(platform, school.id).provider === OWN_PLANNER ? 'TIMETABLE_UPDATED' : 'BASE_UPDATED'
    // One of the two steps is always left out: TIMETABLE_UPDATED for a school with the own
    // planner, BASE_UPDATED for one with another source.
    const steps = Object.entries(done).filter(([step]) => step !== foreign)
    return c.json(reply({ ...Object.fromEntries(steps), meta: { bulk_uuid } }))
  })
  .post('/schools/:school/onboarding/confirm', (c) => {
    const { platform, school } = administered(c)
    onboardingOf(platform, school.id).done.COMPLETED = true
    school.state = 'ACTIVE'
    return c.json(reply(null, [], [`${school.name} ist bereit.`]))
  })
