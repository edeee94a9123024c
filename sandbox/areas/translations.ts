/*
 * Marks texts with the code of the wanted language instead of translating them, for chat messages
 * here and for surveys through translatedSurvey. Both use translated, which refuses unknown codes.
 * A survey is copied down to its options, so the stored one keeps its texts.
 */
import { Hono } from 'hono'
import { chatOf } from '../access.ts'
import { rendered } from '../records/markup.ts'
import type { Survey } from '../records/survey.ts'
import { refuse, reply, type Sandbox } from '../requests.ts'
import { messageOf } from './chats.ts'

const LANGUAGES = ['AR', 'BG', 'CS', 'DE', 'EN-GB', 'ES', 'FR', 'IT', 'NL', 'PL', 'PT-PT', 'RO', 'RU', 'TR', 'UK']

/** The sandbox speaks no other language. It says which one a text would be in. */
export function translated(content: string, language = '') {
  // Case does not matter but the code must be complete: 'en-gb' turns 'Hallo' into '[EN-GB]
  // Hallo', while 'en' or no language is refused.
  const known = LANGUAGES.find((code) => code === language.toUpperCase())
  return `[${known ?? refuse(422, 'In diese Sprache wird nicht übersetzt.')}] ${content}`
}

/** A survey with its questions and answers in a language. */
export const translatedSurvey = (survey: Survey, language?: string): Survey => ({
  ...survey,
  questions: survey.questions.map((question) => ({
    ...question,
    question: translated(question.question, language),
    options: question.options.map((option) => ({ ...option, name: translated(option.name, language) })),
  })),
})

export default new Hono<Sandbox>()
  .get('/channels/translations/supported-languages', (c) => c.json(reply(LANGUAGES.map((code) => ({ code })))))
  .get('/channels/chats/:chat/messages/:message/translate', (c) => {
    const message = messageOf(c, chatOf(c).channel)
    // The mark is set before rendering, so that plain and rendered text both show it.
    const content = translated(message.content, c.req.query('lang'))
    return c.json(reply({ uuid: message.uuid, content, content_rendered: rendered(content), source_language: 'de' }))
  })
