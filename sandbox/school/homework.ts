/** What is to do until the next lesson. */
const HOMEWORK: Record<string, readonly string[]> = {
  Deutsch: [
    'Eine eigene Fabel schreiben, höchstens eine Seite',
    'Arbeitsheft S. 34, Nr. 2 und 3',
    'Das Gedicht auswendig lernen',
  ],
  Mathematik: ['Buch S. 81, Nr. 4 a–d', 'Arbeitsblatt fertig rechnen', 'Buch S. 84, Nr. 1 und 7'],
  Englisch: ['Learn the words of Unit 4', 'Workbook p. 28, ex. 3', 'Write five sentences about your weekend'],
  Sport: ['Bitte Hallenschuhe und Wasser mitbringen'],
  Biologie: ['Die Zelle beschriften und farbig anlegen', 'Buch S. 52 lesen, Fragen 1 bis 3'],
  Physik: ['Versuchsprotokoll ins Reine schreiben', 'Buch S. 40, Aufgabe 2'],
  Geschichte: ['Buch S. 66/67 lesen', 'Eine Frage zur Hanse aufschreiben'],
  Erdkunde: ['Das Klimadiagramm fertig zeichnen', 'Atlas: fünf Vulkane suchen'],
  Kunst: ['Drei Zeitschriften für die Collage mitbringen'],
  Musik: ['Ein Instrument vorstellen, zwei Minuten'],
  Religion: ['Ein Fest aus der Familie beschreiben'],
}

/**
 * The key is the German subject name as it stands in the table. A subject without an entry, such
 * as "Politik", gets the one general worksheet, so a caller has at least one task to show and
 * needs no check for undefined.
 */
export const homeworkFor = (subject: string): readonly string[] => HOMEWORK[subject] ?? ['Arbeitsblatt fertig machen']

/** Notices about pupils, by their category. */
export const NOTICES = [
  ['Hat einer neuen Mitschülerin sehr geholfen', 'Besonders sorgfältige Heftführung'],
  ['Gute Beiträge in der Diskussion', 'Hat die Hausaufgabe an der Tafel erklärt'],
  ['Arbeitsheft fehlt', 'Buch vergessen', 'Hausaufgabe fehlt'],
  ['Hat mehrmals dazwischengerufen', 'Handy im Unterricht benutzt'],
] as const

/**
 * The position gives the uuid its last digit: "Lob" ends in 1 and "Störung" in 4. The order has to
 * match the lists in NOTICES, where index 2 holds the missing things. The pattern has room for one
 * digit, so it yields well-formed uuids for up to nine categories.
 */
export const CATEGORIES = ['Lob', 'Unterrichtsbeitrag', 'Material fehlt', 'Störung'].map((name, index) => ({
  uuid: `00000000-0000-4000-8900-00000000000${index + 1}`,
  name,
}))
