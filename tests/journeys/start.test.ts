import { expect, it } from 'vitest'
import { sandbox, signInHere, visit } from '../support/journey.ts'

const asked = (path: string) => sandbox.platform.received.filter((request) => request.path === path).length

it.each([
  ['/goethe/login', undefined, ['/find-schools?slink=goethe'], 'Passwort vergessen?'],
  ['/news', 'anna', ['/users/self', '/users/7/feed/news?page=1'], 'Schulfest: Wer hilft mit?'],
])(
  'asks for the first answers of %s before the application is there, and only once',
  async (path, name, first, seen) => {
    const page = await visit()
    if (name) await signInHere(page, name)
    sandbox.platform.received = []
    let arrive = () => {}
    const arrived = new Promise<void>((pass) => (arrive = pass))
    await page.route(/assets\/start-[^/]*js$/, async (route) => {
      await arrived
      await route.continue()
    })
    await page.goto(path, { waitUntil: 'commit' })
    await expect.poll(() => first.map(asked)).toEqual(first.map(() => 1))
    arrive()
    await page.getByText(seen).first().waitFor()
    await page.waitForLoadState('networkidle')
    expect(first.map(asked)).toEqual(first.map(() => 1))
  },
)
