/*
 * Builds one school from a posted description, stores the leads sent along with it, and answers
 * with the school that makeSampleSchool returns.
 */
import { Hono } from 'hono'
import type { SchoolDescription } from '../../src/api/sampleSchool.ts'
import { createLead, leadsOf } from '../records/lead.ts'
import { makeSampleSchool } from '../records/sample-school.ts'
import { fieldsOf, objects, refuse, reply, text, type Sandbox } from '../requests.ts'

/** Makes schools for developers, who need no sign-in for it. Only test platforms have this. */
export default new Hono<Sandbox>().post('/sample-schools', async (c) => {
  const { platform } = c.var
  const { schools, leads } = await fieldsOf(c)
  // Object turns a missing value into an empty object, so a request without schools gets the 422
  // below and does not fail on reading school.
  const { school } = Object(schools) as { school?: Partial<SchoolDescription> }
  if (!school?.users || !school.timetable || !school.provider)
    refuse(422, 'A school needs users, timetable and provider.')
  // Leads are optional: without them the loop has nothing to run over.
  for (const { name, city } of objects(Object.values(Object(leads) as object)))
    leadsOf(platform).leads.push(createLead(platform.nextId(), text(name), text(city), [0, 0, 0]))
  return c.json(reply({ schools: { school: makeSampleSchool(platform, school as SchoolDescription) } }))
})
