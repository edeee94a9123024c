import { Hono } from 'hono'
import { administered } from '../access.ts'
import { onboardingOf } from '../records/onboarding.ts'
import { reply, type Sandbox } from '../requests.ts'

/** How far a new school has come with its first day. */
export default new Hono<Sandbox>()
  .get('/schools/:school/onboarding', (c) => {
    const { platform, school } = administered(c)
    const { done, bulk_uuid } = onboardingOf(platform, school.id)
    return c.json(reply({ ...done, meta: { bulk_uuid } }))
  })
  .post('/schools/:school/onboarding/confirm', (c) => {
    const { platform, school } = administered(c)
    onboardingOf(platform, school.id).done.COMPLETED = true
    school.state = 'ACTIVE'
    return c.json(reply(null, [], [`${school.name} ist bereit.`]))
  })
