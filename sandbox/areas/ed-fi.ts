/*
 * Plays the other side of an Ed-Fi exchange without any network traffic. An import creates a
 * sample school with an admin and one pupil for each grade level, an export looks up a school with
 * its classes and pupils. Both answer with a list of requests that describes what would have been
 * exchanged.
 */
import { Hono } from 'hono'
import { gradesOf } from '../records/grade.ts'
import { makeSampleSchool } from '../records/sample-school.ts'
import { fieldsOf, refuse, reply, text, type Sandbox } from '../requests.ts'

const name = 'Grand Bend High School'
const gradeLevels = ['9', '10', '11', '12']
const student = (grade: string) => ({ type: 'STUDENT' as const, grade })

/** Exchanges schools with systems that speak the Ed-Fi standard. The other side is one school with four classes. */
export default new Hono<Sandbox>()
  .post('/ed-fi/webhook/import', (c) => {
    // The keys become admin, student9, student10, student11 and student12, so the answer counts 5
    // users. Each pupil's grade has to match a key of the grades below.
    const users = {
      admin: { departments: ['ADMIN', 'TEACHER'] },
      ...Object.fromEntries(gradeLevels.map((grade) => [`student${grade}`, student(grade)])),
    }
    const grades = Object.fromEntries(gradeLevels.map((shortcut) => [shortcut, { shortcut }]))
    const { uuid } = makeSampleSchool(c.var.platform, { users, timetable: { grades }, provider: 'generic-api' }, name)
    // These bodies are only put into the answer. The levels are the same ones from which the
    // school was made.
    const requests = [
      { url: '/ed-fi/schools', body: { nameOfInstitution: name, schoolId: 255901001, gradeLevels } },
      { url: '/ed-fi/students', body: gradeLevels.map((gradeLevel) => ({ schoolId: 255901001, gradeLevel })) },
    ]
    return c.json(reply({ school: name, uuid, users: Object.keys(users).length, requests }))
  })
  .post('/ed-fi/webhook/export', async (c) => {
    const { platform } = c.var
    const schoolId = text((await fieldsOf(c))['schoolId'])
    // The schoolId of an export is the uuid that the import returned, not the number 255901001
    // from its request bodies. The addresses below then use the internal id of the school.
    const school = platform.schools.find(({ uuid }) => uuid === schoolId)
    if (!school) refuse(404, 'There is no school with this uuid.')
    const classes = gradesOf(platform, school.id).map((grade) => grade.name)
    const people = platform.people.filter(({ school_id, type }) => school_id === school.id && type === 'STUDENT')
    const requests = [
      { url: `/ed-fi/schools/${school.id}`, response: { nameOfInstitution: school.name, gradeLevels: classes } },
      {
        url: `/ed-fi/schools/${school.id}/students`,
        response: people.map(({ uuid, firstname, lastname }) => ({
          studentUniqueId: uuid,
          firstName: firstname,
          lastSurname: lastname,
        })),
      },
    ]
    return c.json(reply({ requests }))
  })
