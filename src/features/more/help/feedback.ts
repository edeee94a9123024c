/*
 * Turns what was typed, together with the query of the address, into the body of a support
 * message. A report also gets its prepared text, framed by two rules, above the typed text.
 */
import type { LocationQuery } from 'vue-router'

type FeedbackType = 'feedback' | 'report'

const line = `\n${' '.repeat(8)}`
const rule = '-'.repeat(42)
const labelLength = 32

/** What somebody writes to the support, with what the address tells about where he comes from. */
export function feedbackOf(type: FeedbackType, typed: { email: string; content: string }, query: LocationQuery) {
  // A name that occurs twice in the address gives a list, of which the first value counts.
  const given = (name: string) => [query[name]].flat()[0] ?? undefined
  const category = given('category')
  const conference = given('conferenceUuid')
  // The limit of 32 includes the prefix.
  const subject = `${type === 'report' ? 'Report' : 'Feedback'}: ${category ?? ''}`.slice(0, labelLength)
  const report = [line, rule, line, given('report') ?? '', line, rule, line, typed.content, `\n${' '.repeat(6)}`]
  return {
    type,
    email: typed.email,
    content: type === 'report' ? report.join('') : typed.content,
    label: conference ? 'Videokonferenz-feedback' : subject,
    faq_link: given('code'),
    category,
    conference_uuid: conference,
  }
}
