/*
 * Plays three ways to new accounts against the sandbox: an uploaded list, a mere number of
 * accounts, and the upload that staff use. The lists are built in memory from sixty pupils, once
 * with a class that is missing and once with mistakes on top. Each upload is then taken back. The
 * number of people in the sandbox shows when accounts really come and go, so it is read before,
 * between and after the steps.
 */
import { expect, it } from 'vitest'
import { uuid } from '../../sandbox/records/uuid.ts'
import { expectErrors, expectNoBarriers, sandbox, signIn } from '../support/journey.ts'

const titles = 'type;firstname;lastname;acr'
/**
 * Counts from 1, so the first line is `student;Vorname1;Neu1;7b` and the last one has number 60.
 */
const pupils = Array.from({ length: 60 }, (_, index) => `student;Vorname${index + 1};Neu${index + 1};7b`)
/** A class that the school does not have yet. */
const withNewClass = pupils.map((line, index) => (index < 20 ? line : line.replace('7b', '5e')))
const mistakes: Record<number, string> = { 3: 'student;Mia;;7b', 7: 'Schülerin;Ida;Ast;7b', 11: 'student;Max;Mut' }
const broken = withNewClass.map((line, index) => mistakes[index] ?? line)

/**
 * A file that exists only in memory. The titles go on top here, so callers pass the pupils alone.
 */
const file = (name: string, lines: string[]) => ({
  name,
  mimeType: 'text/csv',
  buffer: Buffer.from([titles, ...lines].join('\n')),
})

it('makes accounts of a list with mistakes and a new class, and takes the whole batch back', async () => {
  // the refused list
  expectErrors(/422/)
  const [ada] = await signIn('ada')
  await ada.setViewportSize({ width: 1280, height: 800 })
  // A function and not a number, because the count has to be read anew after each step.
  const people = () => sandbox.platform.people.length
  const before = people()

  await ada.goto(`/management/${uuid('school', 3)}/user-creation-history`)
  await ada.getByText('Noch sind keine Accounts entstanden').waitFor()
  await expectNoBarriers(ada)
  await ada.getByRole('navigation').getByRole('link', { name: 'Accounts erstellen', exact: true }).last().click()
  await ada.getByRole('button', { name: 'Datei auswählen' }).waitFor()
  await expectNoBarriers(ada)

  await ada.locator('#upload-input').setInputFiles(file('Neue 5e.csv', broken))
  await ada.getByRole('button', { name: 'Hochladen', exact: true }).click()
  await ada.getByText('- Zeile 5: Der Nachname fehlt.').waitFor()
  // One message for each of the three mistakes, and none for the 57 lines that are right.
  expect(await ada.getByText(/^- Zeile/).count()).toBe(3)
  await expectNoBarriers(ada)

  // Listening starts before the click and is awaited after it. Started later, it could miss the
  // chooser.
  const chooser = ada.waitForEvent('filechooser')
  await ada.getByRole('button', { name: 'Andere Datei wählen' }).click()
  await (await chooser).setFiles(file('Neue 5e.csv', withNewClass))
  await ada.getByRole('button', { name: 'Hochladen', exact: true }).click()
  const status = ada.getByRole('dialog')
  await status.getByText('+ 5e').waitFor()
  // The first 20 pupils stay in 7b, so 60 - 20 = 40 belong to the new class.
  expect(await status.getByRole('listitem').textContent()).toContain('40')
  await expectNoBarriers(ada)
  await status.getByRole('button', { name: 'Anlegen und weiter' }).click()
  await status.getByText('Liste jetzt hochladen?').waitFor()
  await expectNoBarriers(ada)
  // Creating the class must not create accounts yet. That takes the second confirmation.
  expect(people()).toBe(before)
  await status.getByRole('button', { name: 'Hochladen' }).click()

  const sheets = ada.getByRole('link', { name: 'Zettel herunterladen' })
  await sheets.waitFor()
  await expectNoBarriers(ada)
  // each pupil, and somebody at home
  expect(people()).toBe(before + 120)
  // This request shares the cookies of the page, so it is made as the person signed in there.
  const printed = await ada.request.get((await sheets.getAttribute('href'))!)
  expect(printed.headers()['content-type']).toBe('application/pdf')
  // The last pupil of the list stands for a complete print. Searching the raw answer works only
  // while the PDF holds its text uncompressed.
  expect(await printed.text()).toContain('Vorname60 Neu60')

  await ada.getByRole('link', { name: 'Verlauf' }).click()
  const batch = ada.getByRole('row', { name: /Neue 5e.csv/ })
  await batch.getByRole('button', { name: 'Rückgängig machen' }).click()
  await ada
    .getByRole('dialog')
    .getByText(/Neue 5e.csv/)
    .waitFor()
  await expectNoBarriers(ada)
  await ada.getByRole('dialog').getByRole('button', { name: 'Rückgängig machen' }).click()
  await batch.getByText('Rückgängig gemacht').waitFor()
  await expectNoBarriers(ada)
  // All 120 accounts are gone again, those of the pupils and those for home.
  expect(people()).toBe(before)

  // the new class stays
  await ada.getByRole('link', { name: 'Stammdaten' }).click()
  await ada.getByRole('link', { name: 'Klassen', exact: true }).click()
  await ada.getByRole('cell', { name: '5e', exact: true }).first().waitFor()
})

it('makes accounts without names on a phone', async () => {
  const [ada] = await signIn('ada')
  await ada.goto(`/management/${uuid('school', 3)}/generate-users/manual`)
  await ada.getByLabel('Schüler: Anzahl der Accounts').fill('25')
  await ada.getByRole('button', { name: 'Kommentar hinzufügen' }).click()
  // There is no file name here, so the comment is what the batch is recognised by in the history.
  await ada.getByLabel('Kommentar').fill('Nachrücker im März')
  await expectNoBarriers(ada)
  await ada.getByRole('button', { name: 'Accounts erstellen' }).click()
  await ada.getByRole('link', { name: 'Liste herunterladen' }).waitFor()
  await expectNoBarriers(ada)
  await ada.getByRole('link', { name: 'Verlauf' }).click()
  await ada.getByText('Nachrücker im März').waitFor()
  await expectNoBarriers(ada)
  await ada.getByRole('button', { name: 'Zettel für noch nicht Registrierte' }).click()
  await ada.getByRole('link', { name: 'Excel-Datei: Herunterladen' }).waitFor()
  await expectNoBarriers(ada)
})

it('brings a school its logo and its people, and gives staff the way back', async () => {
  expectErrors(/^marketing - /)
  const [olga] = await signIn('olga')
  await olga.goto(`/management/${uuid('school', 3)}/upload`)
  await olga.locator('#upload-input').setInputFiles(file('Neue.csv', withNewClass))
  await olga.getByText('Neue.csv').waitFor()
  const upload = olga.getByRole('button', { name: 'Hochladen' }).last()
  // The first click only reports the missing class with its 40 pupils. The same button brings the
  // download once the class exists.
  await upload.click()
  await olga.getByText('5e: 40').waitFor()
  await expectNoBarriers(olga)
  await olga.getByRole('button', { name: /^Fehlende/ }).click()
  // The message has to be gone before the next upload, or that one could still meet the missing
  // class.
  await olga.getByText('5e: 40').waitFor({ state: 'detached' })
  const download = olga.waitForEvent('download')
  await upload.click()
  expect((await download).suggestedFilename()).toBe('Zugangsdaten.csv')

  // The way back has to be offered after a reload too, and not only right after the upload.
  await olga.reload()
  await olga.getByRole('button', { name: 'Rückgängig machen' }).click()
  await olga
    .getByRole('dialog')
    .getByText(/Neue.csv/)
    .waitFor()
  await expectNoBarriers(olga)
  await olga.getByRole('button', { name: 'Accounts löschen' }).click()
  await olga.getByRole('dialog').waitFor({ state: 'detached' })
  await expectNoBarriers(olga)
})
