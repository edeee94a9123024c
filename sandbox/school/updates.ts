/** What is new in the application, the latest first. */
export const RELEASES = [
  [
    'Stundenplan auf einen Blick',
    'Die Woche passt jetzt auf jedes Telefon.',
    ['Zwei Finger machen die Woche kleiner', 'Entfall ist grau und durchgestrichen'],
  ],
  [
    'Umfragen mit mehreren Fragen',
    'Fragen Sie bis zu zwanzig Dinge auf einmal.',
    ['Antworten in eigenen Worten', 'Ergebnisse als Tabelle'],
  ],
  ['Sprachnachrichten', 'Für alles, was sich schlecht tippen lässt.', ['Drei Geschwindigkeiten beim Abspielen']],
  ['Abgaben mit Frist', 'Ordner, in denen nur Sie alles sehen.', ['Nach der Frist ist der Ordner zu']],
  ['Ruhezeiten', 'Abends bleibt das Telefon still.', ['Für jeden Wochentag eine eigene Zeit']],
  ['Übersetzungen', 'News und Nachrichten in 15 Sprachen.', ['Eine Berührung genügt']],
].map(([name, description, points], index) => ({
  id: 100 - index,
  name: name as string,
  description: description as string,
  answer: `<ul>${(points as string[]).map((point) => `<li>${point}</li>`).join('')}</ul>`,
}))

/** What schools should know that plan their year. */
export const ANNOUNCEMENTS = [
  [
    'Der Wechsel ins neue Schuljahr',
    'Ab Mai führt ein Assistent durch den Wechsel. Alle Accounts rücken mit ihren Klassen auf.',
  ],
  [
    'Schulung für neue Administratoren',
    'Jeden ersten Dienstag im Monat zeigen wir in 45 Minuten, wie die Verwaltung geht.',
  ],
  [
    'Klassenbuch als PDF',
    'Der Export enthält jetzt auch die Hausaufgaben. Er lässt sich für jede Klasse herunterladen.',
  ],
].map(([name, answer], index) => ({ id: 200 + index, name: name!, answer: `<p>${answer}</p>` }))
