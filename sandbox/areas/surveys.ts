/*
 * Runs surveys from their creation through the votes to the results and a table for export. Routes
 * with a survey in their address go through surveyOf, which admits the author and those who are
 * asked; demandAuthor then narrows some of them to the author. A vote is stored on the survey as
 * one row for each chosen option, and votesFor may add options to a question on the way. Ending,
 * voting and taking a vote back finish in answer, which tells the others and returns the caller's
 * own view.
 */
import { Hono } from 'hono'
import { tellPeople } from '../chat.ts'
import { membershipOf } from '../records/channel.ts'
import { displayname, personRow, type Person } from '../records/person.ts'
import {
  createSurvey,
  isOver,
  participantsOf,
  surveyRecord,
  type QuestionDetails,
  type Survey,
  type Vote,
} from '../records/survey.ts'
import { uuid } from '../records/uuid.ts'
import {
  caller,
  fieldsOf,
  matches,
  numbers,
  objects,
  one,
  page,
  refuse,
  reply,
  table,
  text,
  type Request,
  type Sandbox,
} from '../requests.ts'
import { now } from '../times.ts'
import { translatedSurvey } from './translations.ts'

type Fields = Record<string, unknown>

/** The survey of an address, by its id or its uuid, for its author and those whom it asks. */
function surveyOf(c: Request) {
  const { platform } = c.var
  const person = caller(c)
  // The author passes even where he is no participant. The comparison with includes goes by
  // object, so caller and participantsOf have to hand out the same person objects.
  const isAsked = (survey: Survey) => survey.user_id === person.id || participantsOf(platform, survey).includes(person)
  const survey = one(c, platform.surveys, 'survey', 'Diese Umfrage gibt es nicht.', isAsked)
  return { platform, person, survey }
}

function demandAuthor(survey: Survey, person: Person): void {
  if (survey.user_id !== person.id) refuse(403, 'Das darf nur, wer die Umfrage erstellt hat.')
}

function questionFrom(fields: Fields): QuestionDetails {
  const question = text(fields['question']).trim()
  // An unknown or missing type becomes 'single'.
  const type = (['multiple', 'freetext'] as const).find((known) => known === fields['type']) ?? 'single'
  // Trimming comes before the filter, so an option of mere spaces drops out and does not count
  // towards the two that are needed.
  const names = objects(fields['options'])
    .map(({ name }) => text(name).trim())
    .filter(Boolean)
  const has_user_option = Boolean(fields['has_user_option'])
  if (!question || question.length > 511) refuse(422, 'Eine Frage braucht 1 bis 511 Zeichen.')
  // A question to which voters may add options can start with none.
  if (type !== 'freetext' && names.length < 2 && !has_user_option) refuse(422, 'Eine Frage braucht zwei Antworten.')
  // Free text drops options and flag even if they were sent, so that a stored question does not
  // contradict its type.
  return {
    question,
    type,
    names: type === 'freetext' ? [] : names,
    has_user_option: type !== 'freetext' && has_user_option,
  }
}

/** Answers with a survey that changed, and shows it to everybody else in his own form. */
function answer(c: Request, survey: Survey, person: Person, event: string) {
  const { platform } = c.var
  // The author may be a participant too; the Set below keeps him from being listed twice. The
  // record is built anew for each recipient, because it depends on who looks at it.
  const others = [...participantsOf(platform, survey), platform.person(survey.user_id)!]
  tellPeople(platform, new Set(others), event, (other) => surveyRecord(platform, survey, other))
  return c.json(reply(surveyRecord(platform, survey, person)))
}

/** What a vote says about one question. Answers in somebody's own words become options. */
function votesFor(survey: Survey, { id }: Person, fields: Fields): Vote[] {
  // The search stays within this survey, so the uuid of another survey's question is refused.
  const question = survey.questions.find((candidate) => candidate.uuid === fields['question_uuid'])
  if (!question) refuse(422, 'Diese Frage gehört nicht zur Umfrage.')
  const chosen = Array.isArray(fields['options']) ? fields['options'] : []
  // Filtering the question's own options, and not the sent list, removes unknown and repeated
  // uuids: 'a', 'a', 'x' leaves the one option 'a'.
  const options = question.options.filter((option) => question.type !== 'freetext' && chosen.includes(option.uuid))
  const own = text(fields['new_option']).trim()
  if (own && (question.type === 'freetext' || question.has_user_option)) {
    // The number behind the uuid comes from the question's id and its count of options: question 7
    // with 2 options gives 702. The numbers stay apart as long as options are not removed and a
    // question has fewer than 100 of them.
    const option = { uuid: uuid('option', question.id * 100 + question.options.length), name: own.slice(0, 511) }
    question.options.push(option)
    options.push(option)
  }
  // Own words count like a chosen option, so one of each on a 'single' question makes two and is
  // refused.
  if (!options.length || (options.length > 1 && question.type !== 'multiple'))
    refuse(422, 'Es fehlt noch eine Antwort.')
  return options.map((option) => ({ user_id: id, question_uuid: question.uuid, option_uuid: option.uuid }))
}

export default new Hono<Sandbox>()
  .post('/channels/surveys', async (c) => {
    const { platform } = c.var
    const person = caller(c)
    const fields = await fieldsOf(c)
    const is_form = Array.isArray(fields['questions'])
    // The short form carries its one question in the top fields. Made into a list of one, it takes
    // the same way through questionFrom as a form does.
    const single = { ...fields, type: fields['is_multi_answerable'] ? 'multiple' : 'single' }
    const questions = (is_form ? objects(fields['questions']) : [single]).map(questionFrom)
    if (!questions.length || questions.length > 20) refuse(422, 'Eine Umfrage hat 1 bis 20 Fragen.')
    // Channels in which the author is no member drop out silently. The survey is created even if
    // none remains.
    const channel_ids = numbers(fields['channels']).filter((id) =>
      platform.channels.some((channel) => channel.id === id && membershipOf(channel, person)),
    )
    const survey = createSurvey(platform.nextId(), person.id, questions, {
      is_form,
      channel_ids,
      results_visibility:
        (['before', 'after'] as const).find((known) => known === fields['results_visibility']) ?? 'none',
      is_anonymous: Boolean(fields['is_anonymous']),
      has_translations: Boolean(fields['has_translations']),
      expires_at: text(fields['expires_at']) || null,
    })
    platform.surveys.push(survey)
    return c.json(reply(surveyRecord(platform, survey, person)))
  })
  .get('/channels/surveys/:survey', (c) => {
    const { platform, person, survey } = surveyOf(c)
    return c.json(reply(surveyRecord(platform, survey, person)))
  })
  .delete('/channels/surveys/:survey', (c) => {
    const { platform, person, survey } = surveyOf(c)
    demandAuthor(survey, person)
    // This puts a new array in place, so code that holds the old one still sees the deleted
    // survey.
    platform.surveys = platform.surveys.filter((other) => other !== survey)
    return c.json(reply(null))
  })
  .put('/channels/surveys/:survey/end', (c) => {
    const { person, survey } = surveyOf(c)
    demandAuthor(survey, person)
    // A second call keeps the first end time.
    survey.ended_at ??= now()
    return answer(c, survey, person, 'survey.ended')
  })
  .put('/channels/surveys/:survey/vote', async (c) => {
    const { person, survey } = surveyOf(c)
    if (isOver(survey)) refuse(422, 'Die Umfrage ist schon zu Ende.')
    // One row is enough to know that somebody voted. To change his mind he has to delete his vote
    // first.
    if (survey.votes.some(({ user_id }) => user_id === person.id)) refuse(422, 'Hier wurde schon abgestimmt.')
    const fields = await fieldsOf(c)
    const [own] = objects(fields['new_options'])
    // Outside a form the answer stands in the top fields; it is brought into the shape of a form's
    // vote, with just the first of the new options.
    const single = [{ question_uuid: survey.questions[0]!.uuid, options: fields['options'], new_option: own?.['name'] }]
    const given = survey.is_form ? objects(fields['votes']) : single
    if (given.length !== survey.questions.length) refuse(422, 'Es fehlt noch eine Antwort.')
    // The votes are all worked out before push runs, so a refusal at the third question leaves no
    // rows of the first two behind.
    survey.votes.push(...given.flatMap((vote) => votesFor(survey, person, vote)))
    return answer(c, survey, person, 'survey.voted')
  })
  .delete('/channels/surveys/:survey/vote', (c) => {
    const { person, survey } = surveyOf(c)
    // Just the rows go. An option that came from his own words stays in the question, and so the
    // count behind new option uuids does not shrink.
    survey.votes = survey.votes.filter(({ user_id }) => user_id !== person.id)
    return answer(c, survey, person, 'survey.voted')
  })
  .get('/channels/surveys/:survey/results', (c) => {
    const { platform, person, survey } = surveyOf(c)
    demandAuthor(survey, person)
    // This holds for the author too, since both lists below name people.
    if (survey.is_anonymous) refuse(403, 'Diese Umfrage ist anonym.')
    const isWanted = (voter: Person) => matches(c, displayname(voter))
    if (['true', '1'].includes(c.req.query('answered') ?? '')) {
      const votes = survey.votes.filter(({ user_id }) => isWanted(platform.person(user_id)!))
      const record = ({ user_id, ...vote }: Vote) => ({ ...vote, user: personRow(platform.person(user_id)!) })
      // A form gives plain rows; otherwise each row is wrapped in a list of its own.
      return survey.is_form ? page(c, votes, record, 30) : page(c, votes, (vote) => [record(vote)], 30)
    }
    const voted = new Set(survey.votes.map(({ user_id }) => user_id))
    // The author may be among the participants but is not shown as somebody who still has to
    // answer.
    const open = participantsOf(platform, survey).filter(({ id }) => !voted.has(id) && id !== survey.user_id)
    return page(c, open.filter(isWanted), (user) => (survey.is_form ? { user: personRow(user) } : personRow(user)), 30)
  })
  .get('/channels/surveys/:survey/translate', (c) => {
    const { platform, person, survey } = surveyOf(c)
    return c.json(reply(surveyRecord(platform, translatedSurvey(survey, c.req.query('lang')), person)))
  })
  .get('/exports/surveys/:key', (c) => {
    const { platform } = c.var
    const survey =
      platform.surveys.find(({ key }) => key === c.req.param('key')) ?? refuse(404, 'Diese Datei gibt es nicht.')
    const name = ({ user_id }: Vote) => (survey.is_anonymous ? '' : displayname(platform.person(user_id)!))
    // The rows follow the questions and then the votes. Somebody who chose three options of one
    // question gets three rows; in an anonymous survey the name column stays but is empty.
    const rows = survey.questions.flatMap(({ uuid: question_uuid, question, options }) =>
      survey.votes
        .filter((vote) => vote.question_uuid === question_uuid)
        .map((vote) => [question, options.find((option) => option.uuid === vote.option_uuid)!.name, name(vote)]),
    )
    return table(c, 'Umfrage.csv', [['Frage', 'Antwort', 'Name'], ...rows])
  })
