import { chance } from '../chance.ts'
import { createMessage, type Message } from '../records/message.ts'
import { ago, HOUR, MINUTE, moment } from '../times.ts'

/** Who writes what, newest last. An `a` is the first person of the conversation. */
type Script = readonly (readonly [author: number, content: string])[]

const script = (lines: string): Script =>
  lines
    .trim()
    .split('\n')
    .map((line) => [line.trim().charCodeAt(0) - 97, line.trim().slice(2)] as const)

export const SCRIPTS = {
  family: [
    script(`b Guten Tag, meine Tochter hat morgen um 10 Uhr einen Termin beim Kieferorthopäden. Kann sie nach der zweiten Stunde gehen?
      a Guten Tag! Ja, das passt. Bitte geben Sie ihr einen kurzen Zettel mit.
      b Mache ich, vielen Dank.`),
    script(`a Ich wollte Ihnen kurz sagen, wie gut das Referat heute war. Sehr sicher vorgetragen!
      b Das freut uns sehr, danke! Zu Hause wurde auch fleißig geübt 😊`),
    script(`b Wir haben die Anmeldung für die Klassenfahrt unterschrieben. Reicht es, wenn er sie morgen mitbringt?
      a Morgen reicht völlig. Danke für die schnelle Rückmeldung!
      b Prima, bis dahin.`),
    script(`a Im Sportbeutel von gestern lag eine fremde Jacke, blau mit Kapuze. Gehört die Ihnen?
      b Ja, die suchen wir schon seit Montag!
      a Dann liegt sie ab morgen im Sekretariat.`),
  ],
  pupil: [
    script(`b Hallo, ich habe das Arbeitsblatt von heute nicht bekommen 😕
      a Ich lege dir morgen eines auf den Tisch. Aufgabe 3 kannst du weglassen.
      b Danke!!`),
    script(`b Zählt die mündliche Note auch, wenn man eine Woche krank war?
      a Ja, aber nur die Stunden, in denen du da warst. Keine Sorge.`),
    script(`a Deine Hausaufgabe fehlt noch. Schaffst du sie bis Freitag?
      b Ja, ich gebe sie am Donnerstag ab.
      a Sehr gut.`),
  ],
  question: [
    script(`a Denk an dein Referat am Mittwoch 🙂
      b Hallo Frau Weber, darf ich es auch auf Englisch halten?
      b Oder wenigstens den Anfang?`),
  ],
  colleague: [
    script(`b Kannst du am Donnerstag meine Pausenaufsicht übernehmen? Ich bin mit der 9a im Museum.
      a Klar, erste oder zweite Pause?
      b Die zweite. Du hast was gut bei mir!`),
    script(`b Hast du noch das Material zur Gedichtanalyse vom letzten Jahr?
      a Ja, liegt im Ordner der Fachschaft. Die Lösungen sind auch dabei.
      b Perfekt, danke dir.`),
    script(`a Der Beamer in Raum 214 ist wieder kaputt.
      b Ich sage dem Hausmeister Bescheid. Nimm solange den aus 210.`),
  ],
  group: [
    script(`a Liebe alle, nächste Woche beginnt der Unterricht am Dienstag erst zur zweiten Stunde.
      c Danke für die Info!
      b Gilt das auch für den Förderkurs?
      a Nein, der findet wie immer statt.`),
    script(`a Die Plakate für den Tag der offenen Tür sind fertig. Wer hilft am Nachmittag beim Aufhängen?
      b Ich komme ab 14 Uhr dazu.
      d Ich auch, bringe Klebeband mit.
      a Ihr seid klasse 👍`),
    script(`b Ist die Turnhalle am Mittwoch frei?
      a Ab 15 Uhr ja, vorher trainieren die Volleyballerinnen.
      c Dann nehmen wir 15 Uhr.`),
    script(`a Bitte denkt an die Bücherrückgabe bis Freitag.
      d Geht auch Montag früh?
      a Ausnahmsweise. Die Bücherei öffnet um 7:45 Uhr.`),
  ],
  class: [
    script(`a Guten Morgen, liebe 7b! Denkt bitte an die Turnbeutel, wir gehen heute raus.
      b Auch wenn es regnet?
      a Dann bleiben wir in der Halle.
      c Ich habe meinen vergessen 🙈
      a Im Sekretariat gibt es Ersatz.`),
    script(`a Wer übernimmt diese Woche den Tafeldienst?
      c Ich!
      b Ich helfe Cem
      a Wunderbar, danke euch beiden.`),
    script(`b Was war nochmal die Hausaufgabe in Deutsch?
      c Seite 48, Nummer 2 und 3
      d Und den Text fertig lesen
      b Danke ❤️`),
  ],
}

/** Writes a conversation that ended some time before the start of the sandbox: so many messages, out of scripts that follow each other. */
export function converse(
  channelId: number,
  authors: number[],
  kind: keyof typeof SCRIPTS,
  start: Date,
  endedAgo: number,
  length?: number,
): Message[] {
  const { one, below } = chance(channelId)
  const lines: Script[number][] = []
  do lines.push(...one<Script>(SCRIPTS[kind]))
  while (lines.length < (length ?? 0))
  let time = endedAgo
  return lines
    .slice(-(length ?? lines.length))
    .reverse()
    .map(([author, content], index) => {
      if (index) time += index % 4 ? (1 + below(9)) * MINUTE : (2 + below(20)) * HOUR
      const id = channelId * 10_000 + lines.length - index
      return createMessage(id, authors[author % authors.length]!, moment(ago(time, start)), content)
    })
    .reverse()
}
