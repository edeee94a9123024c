/*
 * Walks one school through the timetable service: an administrator reads the code, `ask` trades it
 * for a token, and with that a file is uploaded, downloaded and processed again. The steps build
 * on each other within one platform, so their order matters.
 */
import { expect, it } from 'vitest'
import { freshPlatform } from '../tests/support/platform.ts'

const { api, as } = freshPlatform()

async function ask(method: string, path: string, body?: object, authorization = '') {
  // A form goes out as it is, so that the request can set its own multipart boundary; other bodies
  // become JSON.
  const sent = body instanceof FormData ? body : JSON.stringify(body)
  const reply = await api.request(`/sandbox/timetable${path}`, { method, headers: { authorization }, body: sent })
  const { data, meta } = (await reply.json()) as { data: { token: string } | null; meta: { errors: string[] } }
  return { status: reply.status, data, errors: meta.errors }
}

it('takes timetable files of schools that sign in with their code, which only administrators see', async () => {
  expect((await as('anna')('GET', '/timetables/3')).status).toBe(403)
  expect((await as('ada')('GET', '/timetables/1')).status).toBe(403)
  const { data } = await as('ada')('GET', '/timetables/3')
  expect(await ask('POST', '/auth/login', { code: 'none' })).toMatchObject({
    status: 400,
    errors: [expect.any(String)],
  })
  const { data: signIn } = await ask('POST', '/auth/login', { code: data['code'] })
  const token = `Bearer ${signIn!.token}`

  const form = new FormData()
  // The form is still empty, hence 422. The same form gets its file next and passes.
  expect((await ask('POST', '/upload/asc/web-1.0.0', form, token)).status).toBe(422)
  form.append('asc-xml', new File(['<timetable/>'], 'plan.xml'))
  expect((await ask('POST', '/upload/asc/web-1.0.0', form, token)).status).toBe(200)
  expect((await as('ada')('GET', '/timetables/3')).data).toMatchObject({ provider: 'asc' })
  expect(await (await api.request(`/sandbox/timetable/download/3?token=${signIn!.token}`)).text()).toBe('<timetable/>')

  expect((await ask('PUT', '/reprocess', {}, token)).status).toBe(200)
  // Without a token `ask` sends an empty authorization header, which belongs to no school.
  expect((await ask('PUT', '/reprocess', {})).status).toBe(401)
})
