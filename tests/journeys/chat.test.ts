/*
 * Lets several people chat in browsers of their own against one shared sandbox and checks what
 * each of them sees. Messages come either from a page, through `write` or single keys, or straight
 * from the sandbox through `post`, which stands for somebody else writing. Rules and holds in the
 * sandbox delay or refuse answers, so that states that pass quickly can be looked at. Scroll
 * positions are measured before and after a change, because much of this is about nothing moving
 * under the reader.
 */
import type { Page } from 'playwright-core'
import { expect, it } from 'vitest'
import { post } from '../../sandbox/chat.ts'
import { expectErrors, expectNoBarriers, sandbox, signIn } from '../support/journey.ts'

/**
 * An address here; two tests below use the same name for the channel's record.
 */
const class7b = '/channels/12/chat'

const field = (page: Page) => page.getByLabel('Neue Nachricht')
/**
 * Matches part of the text, so a text must be unusual enough to pick out one message.
 */
const bubble = (page: Page, text: string) => page.getByRole('article').filter({ hasText: text })

async function write(page: Page, text: string) {
  await field(page).fill(text)
  await field(page).press('Enter')
}

it('brings a message to the others at once, with who types, and counts it in their lists', async () => {
  const [anna, ben, cem] = await signIn('anna', 'ben', 'cem')
  await Promise.all([anna.goto('/channels'), ben.goto(class7b), cem.goto('/channels')])
  await anna.getByRole('link', { name: /Klasse 7b/ }).click()
  await expectNoBarriers(anna)
  await bubble(ben, 'Turnbeutel').first().waitFor()

  // Presses real keys one by one, as the notice about typing is what this part looks at.
  await field(anna).pressSequentially('Morgen bitte')
  // Ben hears of it from when his line stands
  const typesOn = async () => {
    // One letter and its removal make a new sign of typing in each round of the poll and leave the
    // text `Morgen bitte` as it was.
    for (const key of ['x', 'Backspace']) await field(anna).press(key)
    return ben.getByText('Anna Weber schreibt').isVisible()
  }
  await expect.poll(typesOn).toBe(true)
  await field(anna).pressSequentially(' <b>pünktlich</b>')
  await field(anna).press('Enter')

  // The tags are part of the expected text. Were they taken as markup, the text would read `Morgen
  // bitte pünktlich` and nothing would match.
  await bubble(ben, 'Morgen bitte <b>pünktlich</b>').waitFor()
  await bubble(anna, 'Morgen bitte <b>pünktlich</b>').getByText('gesendet').waitFor({ state: 'attached' })
  // The sender's own copy and the one that comes back over the line must end up as one message.
  expect(await bubble(anna, 'pünktlich').count()).toBe(1)
  expect(await field(anna).inputValue()).toBe('')
  const row = cem.getByRole('listitem').filter({ hasText: 'Klasse 7b' })
  await row.filter({ hasText: 'Anna Weber: Morgen bitte' }).waitFor()
  await expectNoBarriers(cem)
})

it('leads back to the same place in the list, where stands already what has come since', async () => {
  const [anna] = await signIn('anna')
  await anna.goto('/channels')
  const row = (name: string) => anna.getByRole('listitem').filter({ hasText: name })
  await row('Theater-AG').waitFor()
  const place = () => anna.evaluate(() => scrollY)
  await anna.evaluate(() => scrollTo(0, 120))
  // Shows that the list is long enough to scroll this far; otherwise the comparison at the end
  // would prove nothing.
  expect(await place()).toBe(120)
  await anna.getByRole('link', { name: /Theater-AG/ }).click()
  await anna.getByRole('log').waitFor()

  const { platform } = sandbox
  // Emptied only once the chat is open, so that just the requests made from here on are looked at.
  platform.received = []
  post(
    platform,
    platform.channels.find(({ id }) => id === 12)!,
    platform.person(8)!,
    'Wo treffen wir uns?',
  )
  await anna.getByRole('button', { name: 'Zurück' }).click()
  await row('Klasse 7b').filter({ hasText: 'Wo treffen wir uns?' }).waitFor()
  await expect.poll(place).toBe(120)
  // The list must not have been fetched again: the new line in it has to have come another way.
  expect(platform.received.filter(({ path }) => path.endsWith('/channels/chats'))).toEqual([])
})

it('keeps what cannot be sent, tells when it takes long, and sends it again when asked', async () => {
  expectErrors(/500|ERR_/)
  const [anna] = await signIn('anna')
  await anna.goto(class7b)
  const messages = '/channels/chats/1012/messages'
  // Keeps the answer open until `refuse` is called, so the notice about slow sending can appear
  // before the 500 arrives.
  const refuse = sandbox.platform.hold(messages, { method: 'POST', status: 500 })
  await write(anna, 'Wandertag am Freitag')
  const message = bubble(anna, 'Wandertag am Freitag')
  await message.getByText('Das Senden dauert etwas').waitFor()
  refuse()

  // the next text is not touched by the failure of this one
  await field(anna).fill('Nicht vergessen:')
  await message.getByRole('button', { name: 'Nicht gesendet' }).click()
  await anna.getByRole('button', { name: 'Noch einmal senden' }).click()
  await message.getByText('Diese Nachricht wurde gesendet').waitFor({ state: 'attached' })
  // Sending again must use the same message and not add a second one beside it.
  expect(await message.count()).toBe(1)
  expect(await field(anna).inputValue()).toBe('Nicht vergessen:')

  // This failure comes from the browser itself, not from an answer of the sandbox, and must end in
  // the same choice between sending again and deleting.
  await anna.context().setOffline(true)
  await write(anna, 'Doch nicht')
  await bubble(anna, 'Doch nicht').getByRole('button', { name: 'Nicht gesendet' }).click()
  await anna.getByRole('button', { name: 'Löschen' }).click()
  await expect.poll(() => bubble(anna, 'Doch nicht').count()).toBe(0)
})

it('keeps a half-written text for its own chat, also over a reload', async () => {
  const [anna] = await signIn('anna')
  await anna.goto(class7b)
  await field(anna).fill('Liebe 7b,')
  await anna.goto('/channels/15/chat')
  // The empty value is read only once, so the field has to be there first.
  await field(anna).waitFor()
  expect(await field(anna).inputValue()).toBe('')
  await anna.goto('/channels')
  await anna.getByRole('link', { name: /Klasse 7b/ }).click()
  await expect.poll(() => field(anna).inputValue()).toBe('Liebe 7b,')
  await anna.reload()
  await expect.poll(() => field(anna).inputValue()).toBe('Liebe 7b,')
})

it('leaves the message in its place that somebody is reading, whatever is added around it', async () => {
  const [anna] = await signIn('anna')
  await anna.goto('/channels/14/chat')
  const messages = anna.getByRole('log').getByRole('article')
  // a page of them: the chat opens with a screenful
  const count = 20
  await expect.poll(() => messages.count()).toBe(count)

  // whatever else is asked for when the line stands waits too
  let older = () => {}
  const until = new Promise<void>((answer) => (older = answer))
  sandbox.platform.rules.push({ path: '/channels/chats/1014/messages', until })
  // Reaching the oldest message is what makes the chat ask for those before it.
  await messages.first().scrollIntoViewIfNeeded()
  await anna.getByText('Nachrichten werden geladen').waitFor()
  // Holds on to the element itself. `nth(2)` would mean another message as soon as older ones are
  // put before it.
  const read = await messages.nth(2).elementHandle()
  const place = async () => (await read.boundingBox())!.y
  const before = await place()
  older()
  await expect.poll(() => messages.count()).toBeGreaterThan(count)
  // One pixel is allowed for rounding; a jump by even one row would be far more.
  expect(Math.abs((await place()) - before)).toBeLessThanOrEqual(1)

  const { platform } = sandbox
  const staff = platform.channels.find(({ id }) => id === 14)!
  for (const text of ['Kaffee ist alle', 'Wer hat den Schlüssel?']) post(platform, staff, platform.person(11)!, text)
  const news = anna.getByRole('button', { name: '2 Neue Nachrichten anzeigen' })
  await news.waitFor()
  // Compared with the first measurement again, so small shifts cannot add up unnoticed.
  expect(Math.abs((await place()) - before)).toBeLessThanOrEqual(1)
  await expectNoBarriers(anna)

  await news.click()
  await expect.poll(() => messages.last().evaluate((row) => row.getBoundingClientRect().bottom)).toBeLessThan(823)
  await news.waitFor({ state: 'detached' })
})

it('comes down to a new message with one press, from however far up', async () => {
  const { platform } = sandbox
  const class7b = platform.channels.find(({ id }) => id === 12)!
  // The remainder gives zero to eight repeats: number 8 has eight sentences, number 9 none. The
  // messages differ in height, so their positions cannot be worked out from their count.
  for (let number = 1; number <= 120; number++)
    post(platform, class7b, platform.person(8)!, `${number}. ${'Wir brauchen noch Kuchen. '.repeat(number % 9)}`)
  const [anna] = await signIn('anna')
  await anna.emulateMedia({ reducedMotion: 'no-preference' })
  await anna.goto('/channels/12/chat')
  const messages = anna.getByRole('log').getByRole('article')
  // Each round waits for the page before, then scrolls up for the next: at least 20, 40, 60 and 80
  // messages.
  for (const count of [21, 41, 61, 81]) {
    await expect.poll(() => messages.count()).toBeGreaterThanOrEqual(count - 1)
    // The area counts from its lower end: 0 is the newest message and further up is negative. That
    // is why the last check wants 0.
    await anna.locator('.chat-area').evaluate((area) => area.scrollTo(0, -area.scrollHeight))
  }
  await expect.poll(() => messages.count()).toBeGreaterThan(80)
  post(platform, class7b, platform.person(8)!, 'Danke, reicht!')
  const news = anna.getByRole('button', { name: /Neue Nachricht anzeigen/ })
  await news.click()
  await news.waitFor({ state: 'detached' })
  await expect.poll(() => anna.locator('.chat-area').evaluate((area) => Math.round(area.scrollTop))).toBe(0)
})

it('offers the rest of a long message that somebody translates', async () => {
  const { platform } = sandbox
  const class7b = platform.channels.find(({ id }) => id === 12)!
  post(
    platform,
    class7b,
    platform.person(8)!,
    'Bringt bitte alle Turnbeutel, Trinkflasche, Regenjacke und gute Laune mit!',
  )
  const [anna] = await signIn('anna')
  await anna.goto('/channels/12/chat')
  await bubble(anna, 'Trinkflasche')
    .getByRole('button', { name: /^Aktionen/ })
    .click()
  await anna.getByRole('menuitem', { name: 'Mit DeepL übersetzen' }).click()
  // The button must stand there only for a text that was cut; `Weniger` shows that the rest has
  // unfolded.
  await anna.getByRole('dialog').getByRole('button', { name: 'Mehr' }).click()
  await anna.getByRole('dialog').getByRole('button', { name: 'Weniger' }).waitFor()
})

it('shows the last known messages without a network, and the latest once it is back', async () => {
  expectErrors(/ERR_|WebSocket/)
  const [anna] = await signIn('anna')
  await anna.goto('/channels')
  const way = anna.getByRole('link', { name: /Klasse 7b/ })
  // This visit is what fills the memory that the same chat lives on when the network is gone.
  await way.click()
  await bubble(anna, 'Turnbeutel').first().waitFor()
  await anna.goBack()
  await way.waitFor()
  await anna.context().setOffline(true)
  await way.click()
  await bubble(anna, 'Turnbeutel').first().waitFor()
  await anna.getByText('Der Chat konnte nicht aktualisiert werden').waitFor()

  const { platform } = sandbox
  // Goes past Anna's browser, so the message exists while she cannot hear of it.
  post(
    platform,
    platform.channels.find(({ id }) => id === 12)!,
    platform.person(8)!,
    'Bus kommt später',
  )
  // Nothing is clicked or reloaded after this; the chat has to catch up by itself.
  await anna.context().setOffline(false)
  await bubble(anna, 'Bus kommt später').waitFor()
  await anna.getByText('Der Chat konnte nicht aktualisiert werden').waitFor({ state: 'detached' })
})
