/*
 * Creates the first news and surveys of the demo school. Times are given as distances from now, so
 * the entries look recent whenever the data is built. Authors, channels, files and surveys are
 * linked by bare ids, which have to agree with the records created elsewhere: the school fair
 * news, for example, points to survey 2. Surveys need the finished list of people, because their
 * votes are cast in the name of real entries in it.
 */
import { gradeId } from '../records/grade.ts'
import { createNews as create, type News } from '../records/news.ts'
import type { Person } from '../records/person.ts'
import { createSurvey, type Survey } from '../records/survey.ts'
import { ago, DAY, HOUR, later, MINUTE, moment } from '../times.ts'

/**
 * Ids of accounts from createAccounts in people.ts.
 */
const ANNA = 7
const ADA = 11
const OLGA = 12
/**
 * From here on the numbers are channel ids. That 11 and 12 also occur among the people above has
 * no meaning.
 */
const EVERYBODY = 11
const CLASS = 12
const PARENTS = 13
const STAFF = 14
const OPERATOR = 43

/** Lets people choose one option after the other, so many each. */
function vote({ questions, votes }: Survey, voters: Person[], counts: number[][]): void {
  questions.forEach(({ uuid, options }, question) => {
    // Starts again for each question, so the same people at the front of the list answer all of
    // them.
    let next = 0
    options.forEach((option, index) => {
      // The slice end moves next forward in the same expression, so each option takes the voters
      // right after those of the option before. Counts of 18, 31 and 9 take positions 0 to 17, 18
      // to 48 and 49 to 57. A missing count means no votes, and when voters run out the slice is
      // just shorter. Nobody votes twice on one question, even where several answers are allowed.
      for (const { id } of voters.slice(next, (next += counts[question]?.[index] ?? 0)))
        votes.push({ user_id: id, question_uuid: uuid, option_uuid: option.uuid })
    })
  })
}

export function createSurveys(people: Person[]): Survey[] {
  const trip = createSurvey(
    1,
    ANNA,
    [
      { question: 'Wohin geht unser Wandertag?', names: ['Kletterwald', 'Zoo', 'Schwimmbad'], has_user_option: true },
      { question: 'Was bringt ihr mit?', type: 'multiple', names: ['Obst', 'Kuchen', 'Getränke', 'Spiele'] },
      {
        question: 'Was sollen wir noch wissen?',
        type: 'freetext',
        names: ['Ich esse kein Fleisch', 'Meine Mutter kann fahren'],
      },
    ],
    {
      channel_ids: [CLASS],
      results_visibility: 'after',
      has_translations: true,
      expires_at: later(3 * DAY),
    },
  )
  // Ids up to 100 are left out, so the accounts one can sign in to and the newcomers haven't voted
  // yet and can still be used to try it.
  const classmates = people.filter(({ grade_id, id }) => grade_id === gradeId('7b') && id > 100)
  // One row per question and one number per option, in the order in which they are declared above.
  // The first two rows use twelve voters each, the free text only two.
  vote(trip, classmates, [
    [6, 2, 4],
    [5, 3, 2, 2],
    [1, 1],
  ])

  const question = {
    question: 'Wer hilft beim Schulfest?',
    names: ['Wir helfen beim Aufbau', 'Wir helfen am Stand', 'Diesmal leider nicht'],
  }
  // Its id 2 is what the survey_id of the school fair news refers to.
  const feast = createSurvey(2, ADA, [question], {
    channel_ids: [EVERYBODY],
    results_visibility: 'before',
    has_translations: true,
  })
  // Takes 58 parents, in the order of the people list.
  vote(
    feast,
    people.filter(({ type, id }) => type === 'PARENT' && id > 100),
    [[18, 31, 9]],
  )
  return [trip, feast]
}

/**
 * Most fields are set only where an entry shows something special: a pinned one, some to be
 * confirmed, and one created a minute ago whose publish_at lies nine days ahead.
 */
export function createNews(): News[] {
  const at = (time: number) => moment(ago(time))
  // The element type is taken from the second parameter of create, so a changed field there shows
  // up here as a type error.
  const items: Parameters<typeof create>[1][] = [
    {
      user_id: ADA,
      title: 'Schulfest: Wer hilft mit?',
      content:
        'Liebe Schulgemeinschaft,\n\nin **drei Wochen** feiern wir zusammen, drinnen und draußen. Es gibt Musik, Kuchen und ein Turnier.\n\n- Aufbau ab 13 Uhr\n- Beginn um 15 Uhr\n- Ende gegen 19 Uhr\n\nWir freuen uns über jede helfende Hand!',
      created_at: at(2 * HOUR),
      channel_ids: [EVERYBODY],
      is_pinned: true,
      is_official: true,
      has_translations: true,
      file_ids: [1],
      preview_id: 1,
      survey_id: 2,
    },
    {
      user_id: ANNA,
      title: 'Elternabend der 7b',
      content:
        'Liebe Eltern,\n\nich lade Sie herzlich zum Elternabend ein. Wir sprechen über die Klassenfahrt und die Praktika.\n\nBitte bestätigen Sie kurz, dass Sie diese Nachricht gelesen haben.',
      created_at: at(7 * HOUR),
      channel_ids: [PARENTS],
      is_confirmable: true,
      file_ids: [3],
    },
    {
      user_id: ADA,
      title: 'Neue Beete im Schulgarten',
      content:
        'Die Garten-AG hat gemeinsam mit der 6c vier Hochbeete gebaut. Wer mag, darf in der Pause gern schauen kommen.',
      created_at: at(DAY),
      channel_ids: [EVERYBODY],
      file_ids: [2],
      preview_id: 2,
    },
    {
      user_id: ADA,
      title: 'Notenkonferenz verschoben',
      content: 'Die Konferenz beginnt eine halbe Stunde später, um 14:30 Uhr in Raum 101.',
      created_at: at(26 * HOUR),
      channel_ids: [STAFF],
      is_confirmable: true,
    },
    {
      user_id: ANNA,
      title: 'Lesenacht in der Bücherei',
      content: 'Schlafsack, Taschenlampe und euer Lieblingsbuch: Mehr braucht ihr nicht. Los geht es um 19 Uhr!',
      created_at: at(3 * DAY),
      channel_ids: [CLASS, PARENTS],
    },
    {
      user_id: ANNA,
      title: 'Fotos vom Wandertag',
      content: 'Die Fotos liegen jetzt in der Klassen-Cloud.',
      created_at: at(MINUTE),
      publish_at: later(9 * DAY),
      channel_ids: [CLASS],
    },
    {
      user_id: OLGA,
      title: 'Die neue Version ist da',
      content:
        'Seit heute früh läuft sie bei allen Schulen. Was neu ist, steht auch in der Hilfe. **Danke an alle**, die geholfen haben!',
      created_at: at(3 * HOUR),
      channel_ids: [OPERATOR],
    },
    ...OLDER.map(([title, content], index) => ({
      user_id: ADA,
      title,
      content,
      created_at: at((4 + 3 * index) * DAY),
      channel_ids: [EVERYBODY],
    })),
  ]
  // Ids count down along the list: with 15 entries the first gets 15 and the last gets 1. An entry
  // added at the top leaves the ids of the others alone, while one added at the end raises them
  // all by one.
  return items.map((details, index) => create(items.length - index, details))
}

/**
 * Pairs of title and content, dated three days apart: the first is 4 days old, the eighth 4 + 3 *
 * 7 = 25. Being declared below createNews does no harm, as long as that is called after the module
 * has loaded.
 */
const OLDER = [
  ['Neue Öffnungszeiten der Mensa', 'Ab sofort gibt es das Mittagessen von 12 bis 14 Uhr.'],
  [
    'Fundsachen abholen',
    'Im Sekretariat liegen 14 Jacken, 3 Brillen und ein Einrad. Am Freitag spenden wir, was bleibt.',
  ],
  [
    'Gold für unsere Schwimmerinnen',
    'Bei den Kreismeisterschaften war unsere Staffel die schnellste. Herzlichen Glückwunsch!',
  ],
  ['Bus 7 fährt anders', 'Wegen einer Baustelle hält der Bus zurzeit am Marktplatz.'],
  ['Vorlesewettbewerb', 'Die Sieger der 6. Klassen stehen fest. Für sie geht es weiter in Kassel.'],
  ['Laptops für den Unterricht', 'Die neuen Geräte sind da. Ausleihe über die Bücherei.'],
  ['Theater-AG sucht Verstärkung', 'Auf der Bühne, am Licht und an der Nähmaschine: Proben immer mittwochs.'],
  ['Känguru der Mathematik', 'Anmeldung bei Frau Becker bis Ende der Woche.'],
] as const
