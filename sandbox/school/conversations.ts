/*
 * Turns short German dialogues, kept as plain text, into lists of chat messages for a channel.
 * Each dialogue is parsed once, when the module loads, into pairs of author index and text, and
 * sorted under a kind of conversation. converse picks the newest dialogue by the channel's id,
 * puts others before it until there are enough messages, then walks from the newest message to the
 * oldest, counting ids down and going back in time. At the end it cuts off what is too old and
 * turns the list round.
 */
import { chance } from '../chance.ts'
import { createMessage, type Message } from '../records/message.ts'
import { ago, HOUR, MINUTE, moment } from '../times.ts'

/** Who writes what, newest last. An `a` is the first person of the conversation. */
type Script = readonly (readonly [author: number, content: string])[]

/**
 * Reads one message per line: the first letter becomes the author's index and slice(2) drops it
 * with the space behind it, so 'b Danke!!' becomes [1, 'Danke!!']. Trimming each line removes the
 * indentation of the templates below, which would otherwise be read as the author. The letter has
 * to be lower case, as 97 is the code of 'a'.
 */
const script = (lines: string): Script =>
  lines
    .trim()
    .split('\n')
    .map((line) => [line.trim().charCodeAt(0) - 97, line.trim().slice(2)] as const)

/**
 * The keys are the kinds that converse accepts. Order within a kind matters: the newest dialogue
 * is found by the channel's id modulo the number of scripts, so adding or moving one changes what
 * existing channels show. A kind needs at least one script, since converse reads the length of the
 * one it picked.
 */
export const SCRIPTS = {
  family: [
    script(`b Guten Tag, mein Sohn hat morgen um 10 Uhr einen Termin beim Kieferorthopäden. Kann er nach der zweiten Stunde gehen?
      a Guten Tag! Ja, das passt. Bitte geben Sie ihm einen kurzen Zettel mit.
      b Mache ich, vielen Dank.`),
    script(`a Ich wollte Ihnen kurz sagen, wie gut das Referat heute war. Sehr sicher vorgetragen!
      b Das freut uns sehr, danke! Zu Hause wurde auch fleißig geübt 😊`),
    script(`b Wir haben die Anmeldung für die Klassenfahrt unterschrieben. Reicht es, wenn er sie morgen mitbringt?
      a Morgen reicht völlig. Danke für die schnelle Rückmeldung!
      b Prima, bis dahin.`),
    script(`a Im Sportbeutel von gestern lag eine fremde Jacke, blau mit Kapuze. Gehört die Ihnen?
      b Ja, die suchen wir schon seit Montag!
      a Dann liegt sie ab morgen im Sekretariat.`),
    script(`b Hätten Sie diese Woche zehn Minuten für ein Gespräch?
      a Gern. Passt Ihnen Donnerstag um 13:30 Uhr, oder lieber am Telefon?
      b Donnerstag ist gut, ich komme vorbei.`),
    script(`b Mein Sohn sagt, er hätte heute zwei Stunden früher Schluss?
      a Nur eine: Die sechste Stunde fällt aus. Er kann bis 13:20 Uhr in der Bücherei bleiben.
      b Perfekt, dann hole ich ihn dort ab.`),
    script(`a Das Buch aus der Bücherei ist seit zwei Wochen fällig. Schauen Sie bitte einmal nach?
      b Gefunden, es lag unter dem Bett 🙈 Kommt morgen mit.`),
    script(`b Darf meine Tochter beim Schwimmen ihre Brille aufbehalten?
      a Eine Schwimmbrille mit Sehstärke ist erlaubt und die beste Lösung.
      b Danke, dann besorgen wir eine.`),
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
    script(`b Darf ich mein Buch für die Buchvorstellung noch wechseln?
      a Bis Ende der Woche ja. Welches soll es denn werden?
      b Krabat
      a Eine schöne Wahl!`),
    script(`a Dein Gedicht hat mir sehr gefallen. Magst du es im Kurs vorlesen?
      b Lieber nicht vor allen …
      a Verstehe ich. Dann hängen wir es ohne Namen auf, einverstanden?
      b Ja 🙂`),
    script(`b Wann schreiben wir die nächste Arbeit?
      a In drei Wochen, am Dienstag. Nächste Woche üben wir dafür.`),
  ],
  question: [
    script(`a Denk an dein Referat am Mittwoch 🙂
      b Hallo Frau Weber, darf ich es auch auf Englisch halten?
      b Oder wenigstens den Anfang?`),
  ],
  friends: [
    script(`a Hast du Mathe schon fertig?
      b Fast, Nummer 4 verstehe ich nicht
      a Ich auch nicht 😅 Telefonieren wir nachher?
      b Ja, um fünf`),
    script(`a Kommst du nach der Schule mit zum Bolzplatz?
      b Muss erst Mathe machen, ab 4?
      a Ok bring den guten Ball mit ⚽
      b Mach ich`),
  ],
  neighbours: [
    script(`a Hallo Cora! Fährt Ben am Samstag mit zum Turnier? Wir haben noch einen Platz im Auto.
      b Oh ja, das wäre super. Wann fahrt ihr los?
      a Um neun, wir klingeln bei euch 🙂`),
  ],
  friendsOfSchool: [
    script(`a Danke an alle für den schönen Abend! Das Protokoll liegt in der Cloud.
      b Ich übernehme gern den Kuchenstand beim Schulfest.
      c Und wir bringen Bänke und Tische mit.`),
  ],
  club: [
    script(`a Beim nächsten Training spielen wir zum Schluss gegen die 8a. Bringt bitte etwas zu trinken mit.
      b Diesmal gewinnen wir 💪
      c Kann ich ins Tor?
      a Na klar.`),
  ],
  team: [
    script(`a Guten Morgen! Die neue Version läuft seit heute früh bei allen Schulen.
      b Bisher keine einzige Meldung 🎉
      c Die Suche ist viel schneller geworden. Gut gemacht!`),
    script(`b Die Goethe-Schule fragt, ob wir ihr den Stundenplan noch einmal zeigen können.
      a Ich rufe Frau Brandt heute Nachmittag an.`),
  ],
  colleague: [
    script(`b Kannst du am Donnerstag meine Pausenaufsicht übernehmen? Ich bin mit der 9a im Museum.
      a Klar, erste oder zweite Pause?
      b Die zweite. Du hast was gut bei mir!`),
    script(`b Hast du noch das Material zur Gedichtanalyse vom letzten Jahr?
      a Ja, liegt im Ordner der Fachschaft. Die Lösungen sind auch dabei.
      b Perfekt, danke dir.`),
    script(`a Der Beamer in Raum 204 ist wieder kaputt.
      b Ich sage dem Hausmeister Bescheid. Nimm solange den aus 210.`),
    script(`b Gehst du heute mit in die Mensa? Es gibt Milchreis.
      a Um 12:30 Uhr, ich halte dir einen Platz frei.`),
    script(`a Können wir die Korrekturen am Wochenende aufteilen?
      b Gute Idee, ich nehme die Aufsätze, du die Grammatik.
      a Abgemacht.`),
    script(`b Wer hat den Schlüssel für den Musikraum?
      a Hängt wieder im Sekretariat, am roten Band.`),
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
    script(`c Ich habe die Fotos vom letzten Treffen hochgeladen.
      b Das Gruppenbild ist ja toll geworden!
      a Das nehmen wir für die Schülerzeitung.`),
    script(`a Nächstes Treffen: Montag in der siebten Stunde, Raum 112.
      d Bin dabei
      b Ich komme zehn Minuten später, wir haben noch Sport.`),
    script(`b Wer kann beim Schulfest den Kuchenstand übernehmen?
      c Ich von 15 bis 16 Uhr.
      d Dann mache ich danach weiter.
      a Super, ich trage euch ein.`),
    script(`a Der Probenplan liegt jetzt in der Cloud. Bitte schaut, ob alle Zeiten passen.
      c Am 12. kann ich leider nicht.
      a Kein Problem, wir tauschen mit der Woche danach.`),
  ],
  staff: [
    script(`a Guten Morgen zusammen, der Kopierer im zweiten Stock ist repariert.
      c Halleluja!
      b Und er zieht sogar zwei Blätter auf einmal ein 😄`),
    script(`a Erinnerung: Die Noten für die Konferenz bitte bis Mittwoch eintragen.
      d Erledigt.
      c Bei mir fehlen nur noch zwei Klassen.`),
    script(`b Im Lehrerzimmer steht Kuchen. Ich hatte Geburtstag.
      c Alles Gute nachträglich! 🎂
      d Der Kirschkuchen ist ein Gedicht.
      a Herzlichen Glückwunsch auch von mir!`),
    script(`c Hat jemand meinen grünen Schirm gesehen?
      b Steht neben dem Vertretungsplan.`),
    script(`a Morgen kommt um 9 Uhr der Probealarm. Treffpunkt wie immer am Sportplatz.
      b Danke, dann verschiebe ich den Test.`),
  ],
  parents: [
    script(`a Liebe Eltern, am Freitag endet der Unterricht um 12:15 Uhr. Die Busse sind informiert.
      a Wer eine Betreuung braucht, schreibt mir bitte kurz.`),
    script(`a Für den Wandertag brauchen alle feste Schuhe, eine Flasche Wasser und gute Laune.
      a Die Einverständniserklärung liegt in der Cloud.`),
    script(`a Herzlichen Dank für die vielen Kuchen zum Schulfest! Es kamen 312 € für die Klassenkasse zusammen.`),
  ],
  class: [
    script(`a Guten Morgen, liebe Klasse! Denkt bitte an die Turnbeutel, wir gehen heute raus.
      b Auch wenn es regnet?
      a Dann bleiben wir in der Halle.
      c Ich habe meinen vergessen 🙈
      a Im Sekretariat gibt es Ersatz.`),
    script(`a Wer übernimmt diese Woche den Tafeldienst?
      c Ich!
      b Ich helfe mit
      a Wunderbar, danke euch beiden.`),
    script(`b Was war nochmal die Hausaufgabe in Deutsch?
      c Seite 48, Nummer 2 und 3
      d Und den Text fertig lesen
      b Danke ❤️`),
    script(`a Die Klassenfotos sind da. Ihr bekommt sie morgen in der ersten Stunde.
      d Hoffentlich hatte ich die Augen offen 😬`),
    script(`c Hat jemand ein blaues Mäppchen gefunden?
      d Lag unter deinem Tisch, ich habe es eingesteckt
      c Du bist die Beste!`),
    script(`a Morgen schreiben wir keinen Test, versprochen. Wir lesen weiter.
      b Juhu 🎉
      c Bestes Fach`),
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
  const scripts: readonly Script[] = SCRIPTS[kind]
  // Entries of chosen go back in time, so this first one ends the conversation. With the six
  // scripts of class, channel 12 gets index 0 and channel 14 index 2. The id has to be a whole
  // number from 0 up, or the index finds nothing.
  const chosen = [scripts[channelId % scripts.length]!]
  let count = chosen[0]!.length
  // Without a length the loop doesn't run and a single dialogue is returned whole. Otherwise count
  // may overshoot, as whole dialogues are added: for length 8, one of 5 and one of 4 messages make
  // 9, and the final slice drops the oldest.
  while (count < (length ?? 0)) {
    // Leaves out just the dialogue added last, so that it doesn't come twice in a row; it may
    // return after another.
    const others = scripts.filter((candidate) => candidate !== chosen.at(-1))
    // A kind with one script, such as club, leaves others empty; the fallback then repeats that
    // script until the length is reached.
    const earlier = one(others.length ? others : scripts)
    chosen.push(earlier)
    count += earlier.length
  }

  // Distance back from start, in the unit of MINUTE and HOUR. The newest message gets endedAgo
  // itself, and the older ones more.
  let time = endedAgo
  const messages: Message[] = []
  for (const lines of chosen) {
    // Copied before reversing, because reverse works in place and would turn the shared dialogue
    // in SCRIPTS round for the next call.
    for (const [author, content] of [...lines].reverse()) {
      // A higher id means a newer message: for channel 12 and nine messages the ids run from
      // 120009 down to 120001. Channels keep apart while a conversation has fewer than 10,000
      // messages. This uses count up, so it no longer holds the total afterwards.
      const id = channelId * 10_000 + count--
      // The remainder folds letters onto the people at hand: with three authors, d (index 3)
      // becomes the first one again. authors must not be empty, since a remainder by zero gives no
      // index.
      messages.push(createMessage(id, authors[author % authors.length]!, moment(ago(time, start)), content))
      // The gap to the next older message. The 1 keeps two messages from sharing a time if below
      // returns 0.
      time += (1 + below(9)) * MINUTE
    }
    // A longer pause between two dialogues, on top of the minutes just added.
    time += (3 + below(20)) * HOUR
  }
  // As the list still runs from newest to oldest, slice keeps the newest messages and may cut into
  // the oldest dialogue; reverse then puts the oldest first. Without a length everything is kept,
  // with 0 the result is empty.
  return messages.slice(0, length).reverse()
}
