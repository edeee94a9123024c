import { expect, it, vi } from 'vitest'
import { h } from 'vue'
import { errorReporter } from '@/core/notices/errorReporter'
import { open } from '@tests/open'
import KLink from './KLink.vue'

const own = 'https://app.kivo.example'
vi.mock('@/core/text/texts', async (actual) => {
  const texts = await actual<typeof import('@/core/text/texts')>()
  return { ...texts, t: (path: string) => (path === 'global.app_url_full' ? own : texts.t(path as 'global.back')) }
})

async function link(props: object, text: unknown = 'Plan') {
  const { screen, ...rest } = await open(() => h(KLink, props, () => text))
  return { ...rest, element: screen.getByRole('link') }
}

it.each([
  ['an inner address', { href: '/welcome' }, '_self', null, null],
  ['the own host', { href: `${own}/welcome` }, '_self', null, null],
  ['another host', { href: 'https://a.example' }, '_blank', 'noopener', 'icon-externallink-o'],
  ['a mail address', { href: 'mailto:a@a.example' }, '_blank', 'noopener', 'icon-externallink-o'],
  ['no icon', { href: 'https://a.example', forceHideExternalLinkIcon: true }, '_blank', 'noopener', null],
  ['a download', { href: 'https://a.example/a.pdf', download: '' }, '_blank', 'noopener', 'icon-download-o'],
  ['an own target', { href: '/welcome', target: '_blank' }, '_blank', null, null],
  ['a route', { to: { path: '/welcome' }, appearance: 'router-link' }, '_self', null, null],
  ['a button', { to: { path: '/welcome' }, appearance: 'b-button' }, '_self', null, null],
])('opens %s where it belongs', async (_, props, target, rel, icon) => {
  const { element } = await link(props)
  expect([element.getAttribute('target'), element.getAttribute('rel')]).toEqual([target, rel])
  expect(element.querySelector('.kivo-icon-wrapper')?.classList.contains(icon!) ?? null).toBe(icon && true)
  expect(element.textContent).toBe(rel ? 'Externe URL:Plan' : 'Plan')
})

it('follows an inner address without loading the application anew', async () => {
  const { element, user, router } = await link({ href: '/welcome?tab=2' })
  const push = vi.spyOn(router, 'push')
  await user.click(element)
  expect(push).toHaveBeenCalledWith('/welcome?tab=2')
})

it('does nothing while it is disabled', async () => {
  const press = vi.fn()
  const { element, user, router } = await link({
    href: '/welcome',
    appearance: 'b-button',
    disabled: true,
    onClick: press,
  })
  const push = vi.spyOn(router, 'push')
  await user.click(element)
  expect([press, push].map(({ mock }) => mock.calls)).toEqual([[], []])
})

it('reports links that nobody can use', async () => {
  const report = vi.spyOn(errorReporter, 'throwError').mockReturnValue()
  const reports = async (props: object, text: unknown) => {
    report.mockClear()
    await open(() => h(KLink, props, () => text))
    return report.mock.calls.map(([message]) => String(message).slice(0, 22))
  }
  expect(await reports({ href: '/a' }, [h('i'), 'Edit'])).toEqual([])
  expect(await reports({ href: '/a', to: { path: '/a' } }, 'Edit')).toEqual(['Only "href" or "to" pr'])
  expect(await reports({}, 'Edit')).toEqual(['Either "href" or "to" '])
  expect(await reports({ href: '/a' }, [])).toEqual(['Slot content must not '])
  expect(await reports({ href: '/a' }, [h('i')])).toEqual(['Slot content must not '])
})
