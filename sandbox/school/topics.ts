/** What lessons are about. */
const TOPICS: Record<string, readonly string[]> = {
  Deutsch: [
    'Fabeln: Aufbau und Moral',
    'Kommasetzung bei Nebensätzen',
    'Gedichte von Erich Kästner',
    'Inhaltsangabe üben',
  ],
  Mathematik: ['Prozentrechnung', 'Winkel an Geraden', 'Terme vereinfachen', 'Brüche dividieren'],
  Englisch: ['Simple past and present perfect', 'Unit 4: At the museum', 'Writing an email', 'Vocabulary: food'],
  Sport: ['Volleyball: Pritschen', 'Ausdauerlauf', 'Bodenturnen', 'Hochsprung'],
  Biologie: ['Aufbau der Zelle', 'Das Herz', 'Fotosynthese', 'Wirbeltiere im Vergleich'],
  Physik: ['Licht und Schatten', 'Einfache Stromkreise', 'Dichte bestimmen', 'Hebel'],
  Geschichte: ['Leben auf der Burg', 'Die Hanse', 'Städte im Mittelalter', 'Entdeckungsreisen'],
  Erdkunde: ['Klimazonen', 'Der tropische Regenwald', 'Karten lesen', 'Vulkane'],
  Kunst: ['Perspektive zeichnen', 'Linolschnitt', 'Farben mischen', 'Collage'],
  Musik: ['Rhythmus mit Bodypercussion', 'Instrumente des Orchesters', 'Dur und Moll', 'Filmmusik'],
  Religion: ['Feste der Weltreligionen', 'Freundschaft', 'Schöpfung bewahren', 'Gerechtigkeit'],
  Französisch: ['Mon quartier', 'Le passé composé', 'Faire les courses'],
  Latein: ['Der Ablativ', 'Sklaven in Rom', 'Partizipien übersetzen'],
  Spanisch: ['Mi familia', 'Ser und estar', 'En la ciudad'],
}

/** Of a subject that nobody has written topics for. */
export const topicsFor = (subject: string): readonly string[] =>
  TOPICS[subject] ?? ['Wiederholung', 'Übungen zum Thema']
