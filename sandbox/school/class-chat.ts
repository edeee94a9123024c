/*
 * Writes the messages of one class channel: 50 generated ones, then the fixed script in `LATEST`,
 * whose roles are filled with the channel's first members.
 */
import { createMessage, type Message } from '../records/message.ts'
import { ago, HOUR, MINUTE, moment } from '../times.ts'
import { converse } from './conversations.ts'

/** The latest of the class 7b, with everything that a chat can carry. `mate` is another pupil. */
const LATEST: [minutesAgo: number, author: 'anna' | 'ben' | 'cem' | 'mate', content: string, Partial<Message>?][] = [
  [1500, 'anna', 'Tafelbild Fabeln.svg', { file_id: 4 }],
  [1490, 'cem', 'Danke! Müssen wir das abschreiben?'],
  [1488, 'anna', 'Nein, ausdrucken reicht.'],
  [1320, 'anna', 'Arbeitsblatt Kommasetzung.pdf', { file_id: 5 }],
  [1310, 'mate', 'Ist das für Donnerstag?'],
  [1306, 'anna', 'Ja, bitte bis Donnerstag. Wer Fragen hat, schreibt mir einfach.'],
  [240, 'anna', 'Unser Wandertag', { target_type: 'surveyForm', target_id: 1 }],
  [232, 'ben', 'Kletterwald!!! 🧗'],
  [230, 'mate', 'Ich war noch nie klettern 😅'],
  [226, 'cem', 'Ist leicht, ich zeig dir wie'],
  [90, 'mate', '', { type: 'VOICE', file_id: 6 }],
  [60, 'anna', 'Stimmt bitte bald ab. Und denkt an die Turnbeutel!'],
  [18, 'ben', 'Gehen wir raus, auch wenn es regnet?'],
  [12, 'cem', 'Hoffentlich ☀️'],
]

export function classChat(channelId: number, members: number[], start: Date): Message[] {
  // Members are taken by position, so there must be at least four, in this order.
  const [anna, ben, cem, mate] = members as [number, number, number, number]
  const authors = { anna, ben, cem, mate }
  // The generated part ends 30 hours ago, before the script begins at 1500 minutes, which is 25
  // hours.
  const earlier = converse(channelId, members, 'class', start, 30 * HOUR, 50)
  const latest = LATEST.map(([minutes, author, content, details], index) =>
    createMessage(
      channelId * 10_000 + 1000 + index,
      authors[author],
      moment(ago(minutes * MINUTE, start)),
      content,
      details,
    ),
  )
  // Anna's answer that printing is enough refers to Cem's question before it. Both are found by
  // position, so a line added above them in `LATEST` shifts these indexes.
  latest[2]!.reply_uuid = latest[1]!.uuid
  return [...earlier, ...latest]
}
