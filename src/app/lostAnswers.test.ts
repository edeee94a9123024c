/*
 * Runs through several forms that create something, loses the answer to the first request and
 * presses the button again. Each row gives the user, the address, the steps through the form, the
 * last button and the path of its request. One test body plays them all against the sandbox
 * platform, and it passes only if a single POST was sent in the end.
 */
import { expect, it } from 'vitest'
import { RouterView } from 'vue-router'
import { open } from '@tests/open'
import { clock } from '../../sandbox/clock'
import { uuid } from '../../sandbox/records/uuid'

const school = uuid('school', 3)

/** Where somebody makes what may exist only once, the way to the last button, and where that sends it. */
type Deed = [
  as: string,
  at: string,
  steps: (string | [field: string | RegExp, text: string])[],
  button: string,
  path: string,
]

// In the steps a plain string is a text to click, and a pair is a label with what to type into its
// field. {Enter} within such a text is a key press, not text.
it.each<Deed>([
  [
    'ada',
    '/more',
    [
      'Bearbeiten',
      'Neuen Link hinzufügen',
      ['Name', 'Vertretung '],
      ['Beschreibung', 'Was heute anders ist '],
      ['Link', 'https://vertretung.example'],
    ],
    'Link erstellen',
    '/links',
  ],
  [
    'anna',
    '/channels/create/start',
    [['Wie soll die Gruppe heißen?', 'Kunst-AG {Enter}'], 'Greta Becker', 'Noah Becker', 'Zum nächsten Schritt'],
    'Gruppe erstellen',
    '/channels/start',
  ],
  [
    'anna',
    '/channels/12/start-conference',
    [['Name der Konferenz', 'Elternabend ']],
    'Videokonferenz starten',
    '/channels/12/conferences',
  ],
  [
    'anna',
    '/cloud/create/folder?channel_id=12',
    [['Name des Ordners', 'Fabeln ']],
    'Ordner erstellen',
    '/channels/cloud/5012/create-directory',
  ],
  [
    'anna',
    '/cloud/create/file?channel_id=12',
    [['Dateiname', 'Fabeln ']],
    'Datei erstellen',
    '/channels/cloud/5012/create',
  ],
  [
    'ada',
    `/management/${school}/absence-categories`,
    ['Grund hinzufügen', ['Name des Grundes', 'Arzttermin ']],
    'Grund speichern',
    '/classbooks/2/absences/types',
  ],
  [
    'ada',
    `/management/${school}/generate-users/manual`,
    [[/^Lehrkräfte/, '2']],
    'Accounts erstellen',
    `/schools/${school}/make-users`,
  ],
])('%s at %s makes one thing with two presses when the first answer was lost', async (as, at, steps, button, path) => {
  // the clock of this phone is ahead
  clock.move(new Date(Date.now() - 20 * 60_000))
  // The clock is moved before this, so that the sandbox already runs 20 minutes behind when the
  // page loads its first data.
  const { screen, user, platform, sent } = await open(RouterView, { as, at })
  for (const step of steps)
    if (Array.isArray(step)) await user.type(await screen.findByLabelText(step[0]), step[1])
    else await user.click(await screen.findByText(step))
  const last = () => screen.queryByRole('button', { name: button })
  // The request reaches the platform and takes effect, but the page sees a 502. The rule holds for
  // one request, so whatever is sent later gets its regular answer.
  platform.rules.push({ method: 'POST', path, status: 502, arrives: true, times: 1 })
  await expect.poll(last).toBeTruthy()
  await user.click(last()!)
  await expect.poll(() => sent('POST', path)).toHaveLength(1)
  // A button that is gone gives undefined, not null. The poll therefore waits until the button is
  // still there and can be pressed again, which keeps the second press from falling into the first
  // attempt.
  await expect.poll(() => last()?.ariaDisabled).toBeNull()
  await user.click(last()!)
  await expect.poll(last).toBeNull()
  // Still one: the second press has to end the form without sending the POST again, as another one
  // would create the thing twice.
  expect(sent('POST', path)).toHaveLength(1)
})
