import { createApi } from '../../sandbox/api.ts'
import { clock } from '../../sandbox/clock.ts'
import { Platform } from '../../sandbox/platform.ts'

type Fields = { [field: string]: unknown; id: number; uuid: string; meta: Record<string, unknown> }
export interface Answer {
  status: number
  data: Fields
  /** the same, when it is a list */
  list: Fields[]
  meta: Record<string, unknown>
}

/** A sandbox without a server: its API is asked directly, and what it pushes is noted. */
export function freshPlatform() {
  clock.move()
  const heard: [channel: string, event: string, data: object][] = []
  const platform = new Platform((...event) => void heard.push(event))
  const api = createApi(platform)

  /** Asks as one of the accounts: `as('anna')('GET', '/users/self')`. */
  const as = (name: string) => {
    const person = platform.people.find(({ username }) => username === name)!
    const authorization = `Bearer ${platform.signIns.token(person, `test-${person.id}`)}`
    const ask = async (method: string, path: string, body?: object): Promise<Answer> => {
      const headers = new Headers({ authorization })
      if (!(body instanceof FormData)) headers.set('content-type', 'application/json')
      const content = body instanceof FormData ? body : body && JSON.stringify(body)
      const reply = await api.request(`/v1${path}`, { method, headers, body: content })
      const { data, meta } = (await reply.json()) as { data: never; meta: Answer['meta'] }
      return { status: reply.status, data, list: data, meta }
    }
    return Object.assign(ask, { headers: { authorization } })
  }
  return { platform, api, as, heard }
}

/** The form of a chat message. */
export function messageForm(content: string, file?: File): FormData {
  const form = new FormData()
  form.append('content', content)
  if (file) form.append('file', file)
  return form
}
