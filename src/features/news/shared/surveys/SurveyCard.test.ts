/*
 * Shows a survey card and answers it the way a person would, from the choice of an option to the
 * vote that reaches the platform, and then looks at the evaluation. `show` stores a survey on the
 * platform, loads it as the chosen person and hosts the card, passing each update back into it.
 * Tests change the stored survey and call `refresh` to play other people's votes, or set the
 * hosted survey directly. Unsent answers live outside the card, which is why several tests close a
 * window or replace the survey and expect them to be there still.
 */
import { expect, it, vi } from 'vitest'
import { h, ref } from 'vue'
import type { Survey } from '@/api/replies/chat'
import { getDetails } from '@/models/chat/surveys'
import { open } from '@tests/open'
import { createSurvey, type QuestionDetails } from '../../../../../sandbox/records/survey'
import SurveyCard from './SurveyCard.vue'
import { openEvaluation } from './useSurveyEvaluation'

const CLASS_7B = 12
const ANNA = 7
/**
 * Counts on through all tests, so no two surveys of this file share an id; the first gets 101.
 */
let id = 100

/** Shows a survey of Anna's to somebody. The card's host keeps what the platform answers. */
async function show(
  questions: QuestionDetails[],
  { as = 'ben', ...details }: Parameters<typeof createSurvey>[3] & { as?: string } = {},
) {
  // Empty at first, so the host renders nothing until `refresh` has brought the survey.
  const survey = ref<Survey>()
  const update = (updated: Survey) => (survey.value = updated)
  const page = await open(
    { render: () => survey.value && h(SurveyCard, { survey: survey.value, onUpdate: update }) },
    { as },
  )
  // Has to be stored before `refresh` asks for it. `details` comes last and may replace the
  // channel.
  const stored = createSurvey(++id, ANNA, questions, { channel_ids: [CLASS_7B], ...details })
  page.platform.surveys.push(stored)
  // Forms are asked for by id, other surveys by uuid; the address of a vote follows the same rule.
  const refresh = async () => void (survey.value = (await getDetails(stored.is_form ? stored.id : stored.uuid)).data)
  await refresh()
  // Looked up anew at each call, so that a test never holds on to a button which the card has
  // replaced.
  const voteButton = () => page.screen.findByRole<HTMLButtonElement>('button', { name: 'Antwort senden' })
  await page.screen.findByRole('group', { name: 'Umfrage' })
  const key = stored.is_form ? stored.id : stored.uuid
  return {
    ...page,
    stored,
    survey,
    refresh,
    voteButton,
    votes: () => page.sent('PUT', `/channels/surveys/${key}/vote`),
  }
}
const trip = { question: 'Wohin?', names: ['Zoo', 'Wald'], has_user_option: true }

it.each([true, false])(
  'keeps a vote that could not be sent, says so, and sends it again (form: %s)',
  async (is_form) => {
    const { screen, user, platform, voteButton, votes, stored } = await show([trip], {
      is_form,
      results_visibility: 'after',
    })
    const path = '/channels/surveys/*'
    // The rules are used up one after the other: the first vote is refused, the second gets an
    // error too.
    platform.rules.push({ method: 'PUT', path, status: 500, times: 1 })
    // this one is stored, but nobody hears of it
    platform.rules.push({ method: 'PUT', path, status: 502, arrives: true, times: 1 })
    // Nothing is chosen yet, and a question without a chosen row is not answered.
    expect(await voteButton()).toHaveProperty('disabled', true)
    await user.click(screen.getByLabelText('Antwort schreiben …'))
    await user.type(await screen.findByPlaceholderText('Meine Antwort …'), 'Ins Museum')
    await user.click(await screen.findByRole('button', { name: 'Auswählen' }))
    await user.click(await voteButton())
    await screen.findByText('Nicht gesendet')
    expect(screen.getByLabelText('Ins Museum')).toHaveProperty('checked', true)

    await user.click(await voteButton())
    // The message of the first attempt may still be on the page, so only the number of requests
    // tells that the second one is out.
    await expect.poll(votes).toHaveLength(2)
    await screen.findByText('Nicht gesendet')
    await user.click(await voteButton())
    await screen.findByText(is_form ? 'Sie haben schon teilgenommen' : 'Ihre Auswahl ist gespeichert')
    const [first, second, ...more] = votes()
    // Three presses, but two votes, and both alike. The last press finds the vote stored and ends
    // without a further one, so the own answer is not added twice.
    expect([second, more]).toEqual([first, []])
    // A form sends the bare words with the question they belong to. Any other survey sends a whole
    // new option, with order 3 because Zoo and Wald come before it.
    expect(second).toEqual(
      is_form
        ? { votes: [{ question_uuid: stored.questions[0]!.uuid, options: [], new_option: 'Ins Museum' }] }
        : {
            new_options: [{ name: 'Ins Museum', uuid: expect.any(String) as string, has_user_option: true, order: 3 }],
          },
    )
    expect(screen.getByLabelText(/Ins Museum/).closest('.survey-option')!.textContent).toContain('100%')
  },
)

it('takes an own answer only when it is confirmed, and an answer back at the second press', async () => {
  const { screen, user, voteButton } = await show([trip])
  await user.click(screen.getByLabelText('Antwort schreiben …'))
  await user.type(await screen.findByPlaceholderText('Meine Antwort …'), 'Ins Museum')
  // Closed without accepting, so the row is not written yet and its choice is taken back.
  // Otherwise the placeholder would stay checked as if it were an answer.
  await user.click(await screen.findByRole('button', { name: 'Schließen' }))
  await expect.poll(() => screen.queryByRole('dialog')).toBeNull()
  await expect.poll(() => screen.getByLabelText('Antwort schreiben …')).toHaveProperty('checked', false)
  expect(await voteButton()).toHaveProperty('disabled', true)

  // what was typed is still there
  await user.click(screen.getByLabelText('Antwort schreiben …'))
  await user.click(await screen.findByRole('button', { name: 'Auswählen' }))
  await expect.poll(() => screen.queryByRole('dialog')).toBeNull()
  await user.click(await screen.findByRole('button', { name: 'Bearbeiten' }))
  await user.type(await screen.findByPlaceholderText('Meine Antwort …'), ' und dann Eis')
  // This time an answer was accepted before. Escape drops only the addition, and the row keeps
  // both its old text and its choice.
  await user.keyboard('{Escape}')
  await expect.poll(() => screen.queryByRole('dialog')).toBeNull()
  expect(screen.getByLabelText('Ins Museum')).toHaveProperty('checked', true)

  // The question takes one answer, so Zoo pushes out the own one. The second press on Zoo removes
  // the last choice, and with it the question's entry in the selection.
  await user.click(screen.getByLabelText('Zoo'))
  expect(await voteButton()).toHaveProperty('disabled', false)
  await user.click(screen.getByLabelText('Zoo'))
  expect(await voteButton()).toHaveProperty('disabled', true)
})

it('leaves somebody alone who writes his own answer while others vote', async () => {
  const { screen, user, refresh, stored, voteButton } = await show([trip])
  await user.click(screen.getByLabelText('Antwort schreiben …'))
  await user.type(await screen.findByPlaceholderText('Meine Antwort …'), 'Ins Mus')

  // The new option reaches the card as a fresh survey while the dialog is open. The row for own
  // words is kept by question uuid outside the survey, so it outlasts the exchange.
  stored.questions[0]!.options.push({ uuid: 'another', name: 'Ins Kino' })
  await refresh()
  await screen.findByLabelText('Ins Kino')
  // Goes to whatever has the focus. "Ins Mus" becomes "Ins Museum" only if the field was neither
  // rebuilt nor emptied by the refresh.
  await user.keyboard('eum{Enter}')
  await expect.poll(() => screen.queryByRole('dialog')).toBeNull()
  expect(screen.getByLabelText('Ins Museum')).toHaveProperty('checked', true)
  expect(await voteButton()).toHaveProperty('disabled', false)
})

it('sends the answers to all questions at once, and keeps them while the window is closed', async () => {
  // One question of each kind, since each puts its answer into the vote differently.
  const questions: QuestionDetails[] = [
    trip,
    { question: 'Was bringt ihr mit?', type: 'multiple', names: ['Obst', 'Kuchen', 'Saft'] },
    { question: 'Noch etwas?', type: 'freetext' },
  ]
  const { screen, user, voteButton, votes, stored, refresh } = await show(questions)
  await user.click(screen.getByRole('button', { name: 'Jetzt teilnehmen' }))
  await user.click(await screen.findByLabelText('Wald'))
  await user.click(await screen.findByLabelText('Obst'))
  await user.click(await screen.findByLabelText('Saft'))
  await user.type(await screen.findByLabelText('Noch etwas?'), 'Ich bin vegan')
  // Closes the window without sending. The answers stay under the person and the survey, where the
  // card finds them again.
  await user.click(await screen.findByRole('button', { name: 'Schließen' }))
  await expect.poll(() => screen.queryByRole('dialog')).toBeNull()

  // somebody else votes meanwhile
  await refresh()
  await user.click(screen.getByRole('button', { name: 'Jetzt teilnehmen' }))
  expect(await screen.findByLabelText('Noch etwas?')).toHaveProperty('value', 'Ich bin vegan')
  await user.click(await voteButton())
  await screen.findByText('Sie haben schon teilgenommen')
  const [first, second, third] = stored.questions
  // One request holds all three answers. Chosen options go by uuid, here the second of the first
  // question and the first and third of the next, while the free text has no `options` at all.
  expect(votes()).toEqual([
    {
      votes: [
        { question_uuid: first!.uuid, options: [first!.options[1]!.uuid] },
        { question_uuid: second!.uuid, options: [second!.options[0]!.uuid, second!.options[2]!.uuid] },
        { question_uuid: third!.uuid, new_option: 'Ich bin vegan' },
      ],
    },
  ])
})

it('opens the evaluation of thousands of texts with the first of them', async () => {
  const names = Array.from({ length: 2000 }, (_, index) => `Antwort ${index + 1}`)
  const { screen, user } = await show([{ question: 'Noch etwas?', type: 'freetext', names }], { as: 'anna' })
  await user.click(screen.getByRole('button', { name: 'Auswertung ansehen' }))
  await screen.findByLabelText('Antwort 1')
  // Only 50 of the 2000 texts may be in the page at first; rendering them all would make the
  // dialog slow to open.
  expect(screen.getAllByLabelText(/^Antwort \d+$/)).toHaveLength(50)
})

it('refuses a free text that is too long', async () => {
  const { screen, user, voteButton } = await show([{ question: 'Noch etwas?', type: 'freetext' }])
  await user.click(screen.getByLabelText('Noch etwas?'))
  // Pasted in one go instead of 512 key presses. It is one character above the limit, so a single
  // Backspace gives 511, which still counts as answered.
  await user.paste('a'.repeat(512))
  await screen.findByText('Ihre Antwort: höchstens 511 Zeichen')
  expect(await voteButton()).toHaveProperty('disabled', true)
  await user.keyboard('{Backspace}')
  expect(await voteButton()).toHaveProperty('disabled', false)
})

it('ends by the clock', async () => {
  const { screen, survey } = await show([trip])
  // Half a second ahead and with no refresh afterwards, so the card has to notice the end by
  // itself.
  survey.value = { ...survey.value!, expires_at: new Date(Date.now() + 500).toISOString() }
  await screen.findByText('Diese Umfrage ist beendet')
  expect(screen.queryByRole('button', { name: 'Antwort senden' })).toBeNull()
  expect(screen.getByLabelText('Zoo')).toHaveProperty('disabled', true)
})

it.each([true, false])('opens the evaluation that the address asks for, and no other (form: %s)', async (is_form) => {
  const { screen, user, router, stored } = await show([trip], { as: 'anna', is_form })
  const { id, uuid, questions, votes } = stored
  // Stored directly on the platform after the card has loaded, so Ben's name has to come from what
  // the evaluation fetches.
  votes.push({ user_id: 8, question_uuid: questions[0]!.uuid, option_uuid: questions[0]!.options[1]!.uuid })
  // Cleared so that scrolling from before does not count; only moves caused by the changes of the
  // address below matter.
  const moved = vi.spyOn(window, 'scrollTo').mockClear()
  // Ids begin at 101 here, so 1 belongs to no survey of this file and nothing may open.
  await router.replace({ query: { voters_list: 1 } })
  expect(screen.queryByRole('dialog')).toBeNull()
  await router.replace({ query: { voters_list: is_form ? id : uuid } })
  await screen.findByRole('dialog')
  if (is_form) await user.click(screen.getByRole('tab', { name: 'Antworten' }))
  await screen.findByText('Ben Keller')
  await user.click(screen.getByRole('tab', { name: 'Noch offen' }))
  await screen.findByText('Cem Yilmaz')
  expect(screen.queryByText('Ben Keller')).toBeNull()
  await user.click(screen.getByRole('button', { name: 'Schließen' }))
  // Closing takes the wish out of the address, or a reload would open the dialog again.
  await expect.poll(() => router.currentRoute.value.query).toEqual({})
  // whoever reads further down stays there
  expect(moved).not.toHaveBeenCalled()
})

it('opens the evaluation again after a reload, which leaves the last wish for it in the address', async () => {
  const { screen, router, stored, survey } = await show([trip], { as: 'anna' })
  const reloaded = survey.value!
  // Takes the card away while the address changes. When it comes back, the wish is there already,
  // just as after a reload.
  survey.value = undefined
  await router.replace({ query: { voters_list: stored.id } })
  survey.value = reloaded
  // The address names this survey already, so no change of it can be relied on to open the dialog.
  await openEvaluation(router, reloaded)
  await screen.findByRole('dialog')
})

it('tells nobody who took part in an anonymous survey', async () => {
  const { screen, user, platform, router, stored } = await show([trip], { as: 'anna', is_anonymous: true })
  await router.replace({ query: { voters_list: stored.id } })
  await user.click(await screen.findByRole('tab', { name: 'Noch offen' }))
  await user.click(await screen.findByRole('button', { name: 'Zur Übersicht' }))
  await screen.findByRole('tab', { name: 'Übersicht', selected: true })
  // Hiding the names would not be enough: they must not even be asked for.
  expect(platform.received.filter(({ path }) => path.includes('/results'))).toEqual([])
})
