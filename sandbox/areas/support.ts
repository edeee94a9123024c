/*
 * Serves the help pages: it turns feedback into mail records, lists releases and announcements,
 * and answers searches in the help articles. Both feedback routes check the text first and then
 * push a record onto the platform's shared mails. The article routes take the index 0 or 1 from
 * language and use it on the pairs of names and answers, for the search as well as for the output.
 * Articles and topics are read and not changed; a vote stores nothing.
 */
import { Hono } from 'hono'
import { caller, fieldsOf, matches, one, page, refuse, reply, text, type Request, type Sandbox } from '../requests.ts'
import { articles, topics } from '../school/help.ts'
import { ANNOUNCEMENTS, RELEASES } from '../school/updates.ts'
import { DAY, later } from '../times.ts'

/** Help is there for everybody, in his own language. */
function language(c: Request) {
  const person = c.var.platform.personBehind(c.req.header('authorization'))
  // The result is an index into the pairs of texts. A person's locale wins over the header:
  // 'en-GB' gives 1, while 'de' or no value at all gives 0. Just the start counts, so a header
  // 'de,en;q=0.8' gives 0.
  return (person?.locale ?? c.req.header('accept-language') ?? '').startsWith('en') ? 1 : 0
}

const articleOf = (c: Request) => one(c, articles, 'article', 'Diesen Artikel gibt es nicht mehr.')

export default new Hono<Sandbox>()
  .post('/services/support/feedback', async (c) => {
    const { content, label, email } = await fieldsOf(c)
    // A non-empty value switches to the caller's own address, so even 'no-email=0' does.
    const from = c.req.query('no-email') ? caller(c).email : text(email)
    if (!/^\S+@\S+$/.test(from)) refuse(422, 'An diese E-Mail-Adresse können wir nicht antworten.')
    // Measured after trimming: ten spaces are refused, ten letters pass.
    if (text(content).trim().length < 10) refuse(422, 'Bitte schreiben Sie uns etwas mehr.')
    c.var.platform.mails.push({ to: 'support@kivo.example', subject: `${text(label) || 'Feedback'} von ${from}` })
    return c.json(reply(null, [], ['Danke! Ihre Nachricht ist bei uns angekommen.']))
  })
  .post('/services/support/feedback-timetable', async (c) => {
    const { lesson_id, comment, reason } = await fieldsOf(c)
    const { email } = caller(c)
    if (text(comment).trim().length < 3) refuse(422, 'Bitte schreiben Sie uns etwas mehr.')
    const subject = `Stundenplan: ${text(reason)}, Stunde ${text(lesson_id)}, von ${email}`
    c.var.platform.mails.push({ to: 'support@kivo.example', subject })
    return c.json(reply(null))
  })
  .get('/services/support/releases', (c) => page(c, caller(c) && RELEASES, (release) => release, 4))
  .get('/services/support/announcements', (c) => {
    const updated_at = later(-3 * DAY)
    // A missing limit becomes NaN and then undefined, which lets slice take the whole list. A
    // limit of 0 does the same.
    const shown = ANNOUNCEMENTS.slice(0, Number(c.req.query('limit')) || undefined)
    // The tags go before the cut, so the 60 characters are all text and no tag is cut in half.
    const articles = shown.map(({ id, answer }) => ({
      id,
      updated_at,
      answer_sample: answer.replace(/<.*?>/g, '').slice(0, 60),
    }))
    return c.json(reply({ articles }))
  })
  .get('/services/support/announcements/:article', (c) =>
    c.json(reply(one(c, ANNOUNCEMENTS, 'article', 'Diese Mitteilung gibt es nicht mehr.'))),
  )
  .get('/services/support/faq', (c) => {
    const spoken = language(c)
    const { category, search } = c.req.query()
    const entry = <Named extends { id: number; name: [string, string] }>({ id, name }: Named) => ({
      id,
      name: name[spoken],
    })
    // A category that is no number becomes NaN and finds nothing. Tags turn into spaces here, so
    // that the words on both sides of a tag do not grow together in the search.
    const found = articles.filter(
      ({ topic_id, name, answer }) =>
        (!category || topic_id === Number(category)) &&
        matches(c, name[spoken]!, answer[spoken]!.replace(/<.*?>/g, ' ')),
    )
    // Without category or search there are topics alone, with a search both lists, and with a
    // category just its articles.
    return c.json(
      reply({
        categories: category ? [] : topics.filter(({ name }) => matches(c, name[spoken]!)).map(entry),
        articles: category || search ? found.map(entry) : [],
      }),
    )
  })
  .get('/services/support/faq/article/:article', (c) => {
    const spoken = language(c)
    const { id, topic_id, codename, name, answer, related } = articleOf(c)
    // Both lookups below assert a hit: an id in related, or a topic_id, without its record would
    // throw here.
    return c.json(
      reply({
        id,
        codename,
        name: name[spoken],
        answer: answer[spoken],
        related_to: related.map((other) => ({
          id: other,
          name: articles.find((one) => one.id === other)!.name[spoken],
        })),
        url: `https://hilfe.kivo.example/${codename}`,
        main_category: topics.find((topic) => topic.id === topic_id)!.name[spoken],
      }),
    )
  })
  .put('/services/support/faq/article/:article/:vote{upvote|downvote}', (c) => {
    articleOf(c)
    return c.json(reply(null))
  })
