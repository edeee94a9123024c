/** A text in the languages that the help is written in. */
type Text = [german: string, english: string]

/**
 * A heading under which articles are grouped. The link runs one way: an article names its topic by
 * topic_id and the topic holds no list, so its articles have to be found by filtering.
 */
interface Topic {
  id: number
  /**
   * One codename serves both languages and is written in lower case, as in 'benachrichtigungen'.
   */
  codename: string
  name: Text
}

/**
 * One question with its answer. The links to the topic and to other articles are plain numbers, so
 * the compiler accepts an id that doesn't exist; after removing an article or changing its id,
 * look through the related lists of the others.
 */
interface Article {
  /**
   * Has to be unique, as related refers to it. The numbers are grouped by topic: 101 to 103 for
   * PUSH, 111 to 114 for CHATS, 121 to 123 for NEWS, 131 and 132 for ACCOUNT. Still, it is
   * topic_id that makes the link, not the number.
   */
  id: number
  /**
   * One of the four constants below; as the type is number, another value would compile and leave
   * the article without a topic.
   */
  topic_id: number
  /** its address on the web */
  codename: string
  /**
   * Plain text without markup, unlike the answer.
   */
  name: Text
  /**
   * HTML made of paragraphs and lists. The German and the English version are built alike, so a
   * step added to one needs its counterpart in the other.
   */
  answer: Text
  /**
   * Ids of other articles, in the present data from the same topic. Links needn't go both ways:
   * 123 names 122, which names just 121. Nor are they sorted: 102 lists 103 before 101.
   */
  related: number[]
}

/**
 * These stand above topics and articles because both read them while the module loads, when
 * constants further down would not be ready yet.
 */
const CHATS = 1
const NEWS = 2
const PUSH = 3
const ACCOUNT = 4

/**
 * The order differs from that of articles, which begin with PUSH, so match the two by id and not
 * by position.
 */
export const topics: Topic[] = [
  { id: CHATS, codename: 'chats', name: ['Chats und Gruppen', 'Chats and groups'] },
  { id: NEWS, codename: 'news', name: ['News und Umfragen', 'News and surveys'] },
  { id: PUSH, codename: 'benachrichtigungen', name: ['Benachrichtigungen', 'Notifications'] },
  { id: ACCOUNT, codename: 'account', name: ['Anmeldung und Account', 'Signing in and your account'] },
]

/**
 * Wraps each item in its own list element and joins them without a separator. Items are inserted
 * unescaped, so they may hold markup, and a literal ampersand or less-than sign has to be written
 * as an HTML entity. No items give an empty list.
 */
const list = (tag: 'ol' | 'ul', items: string[]) =>
  `<${tag}>${items.map((item) => `<li>${item}</li>`).join('')}</${tag}>`
/**
 * For instructions that have to be followed in order. The browser numbers an ordered list, so the
 * texts carry no numbers of their own.
 */
const steps = (...items: string[]) => list('ol', items)
/**
 * For hints that can be tried in any order, as with the camera in article 114.
 */
const points = (...items: string[]) => list('ul', items)

/**
 * Evaluated while the module loads, so steps and points have to be defined above. Where an answer
 * has both a paragraph and a list, they follow each other instead of being nested, since an HTML
 * paragraph can't contain a list. A new article needs a free id, a codename of its own, both
 * languages and related ids that exist.
 */
export const articles: Article[] = [
  {
    id: 101,
    topic_id: PUSH,
    codename: 'push-nur-in-der-app',
    name: [
      'Warum bekomme ich am Computer keine Push-Benachrichtigungen?',
      'Why are there no push notifications on my computer?',
    ],
    answer: [
      '<p>Push-Benachrichtigungen gibt es nur in der App auf dem Handy oder Tablet. Im Browser zeigt die Glocke oben, was neu ist.</p>',
      '<p>Push notifications only come to the app on a phone or tablet. In the browser, the bell at the top shows what is new.</p>',
    ],
    related: [102, 103],
  },
  {
    id: 102,
    topic_id: PUSH,
    codename: 'benachrichtigungen-erlauben',
    name: ['Benachrichtigungen auf dem Handy erlauben', 'Allowing notifications on your phone'],
    answer: [
      steps(
        'Öffnen Sie die Einstellungen Ihres Handys.',
        'Tippen Sie auf „Mitteilungen“ oder „Benachrichtigungen“.',
        'Wählen Sie die App aus und erlauben Sie ihr, sich zu melden.',
      ),
      steps('Open the settings of your phone.', 'Tap “Notifications”.', 'Choose the app and allow it to notify you.'),
    ],
    related: [103, 101],
  },
  {
    id: 103,
    topic_id: PUSH,
    codename: 'geraet-nicht-erreichbar',
    name: ['Es kommen keine Benachrichtigungen mehr an', 'Notifications have stopped arriving'],
    answer: [
      `<p>Meistens hilft es, das Gerät neu anzumelden:</p>${steps('Öffnen Sie oben rechts das Menü und tippen Sie auf „Abmelden“.', 'Melden Sie sich wieder an.', 'Erlauben Sie Benachrichtigungen, wenn das Handy danach fragt.')}`,
      `<p>Signing in again usually helps:</p>${steps('Open the menu at the top right and tap “Log out”.', 'Sign in again.', 'Allow notifications when your phone asks.')}`,
    ],
    related: [102, 101],
  },
  {
    id: 111,
    topic_id: CHATS,
    codename: 'chat-erstellen',
    name: ['Einen Chat oder eine Gruppe anfangen', 'Starting a chat or a group'],
    answer: [
      `${steps('Öffnen Sie „Chats“ und tippen Sie oben auf das Plus.', 'Wählen Sie eine Person aus, oder tippen Sie auf „Eine Gruppe mit Chat erstellen“.', 'Schreiben Sie die erste Nachricht.')}<p>Ist das Plus grau, darf Ihr Account keine Chats anfangen. Das legt die Schule fest.</p>`,
      `${steps('Open “Chats” and tap the plus at the top.', 'Choose a person, or tap “Create a group with a chat”.', 'Write the first message.')}<p>If the plus is grey, your account may not start chats. Your school decides that.</p>`,
    ],
    related: [112, 113],
  },
  {
    id: 112,
    topic_id: CHATS,
    codename: 'nachricht-nicht-gesendet',
    name: ['Eine Nachricht wurde nicht gesendet', 'A message was not sent'],
    answer: [
      '<p>Ohne Internet bleibt Ihre Nachricht im Chat stehen, mit dem Hinweis „Nicht gesendet“. Tippen Sie darauf, sobald Sie wieder Empfang haben, und wählen Sie „Noch einmal senden“. Auch was Sie erst halb geschrieben haben, geht nicht verloren.</p>',
      '<p>Without internet your message stays in the chat, marked “Sending failed”. Tap the mark once you are back online, and send it again. Half-written texts are kept too.</p>',
    ],
    related: [111, 114],
  },
  {
    id: 113,
    topic_id: CHATS,
    codename: 'anklopfen',
    name: [
      'In einer Gruppe darf ich nicht schreiben. Was heißt „Anklopfen“?',
      'I can’t write in a group. What is a chat request?',
    ],
    answer: [
      '<p>In manchen Gruppen schreiben nur die Admins. Mit „Anklopfen“ sagen Sie ihnen, dass Sie eine Frage haben. Nur sie sehen das, und sie können daraus einen Chat mit Ihnen machen.</p>',
      '<p>In some groups only the admins can write. A chat request tells them that you have a question. Nobody else sees it, and they can start a chat with you from there.</p>',
    ],
    related: [111],
  },
  {
    id: 114,
    topic_id: CHATS,
    codename: 'das-bild-in-der-videokonferenz-geht-nicht',
    name: ['Das Bild in der Videokonferenz geht nicht', 'The picture in a video conference doesn’t work'],
    answer: [
      points(
        'Erlauben Sie dem Browser oder der App die Kamera.',
        'Schließen Sie andere Programme, die die Kamera benutzen.',
        'Verlassen Sie die Konferenz und treten Sie noch einmal bei.',
      ),
      points(
        'Allow the browser or the app to use the camera.',
        'Close other programs that use the camera.',
        'Leave the conference and join it again.',
      ),
    ],
    related: [112],
  },
  {
    id: 121,
    topic_id: NEWS,
    codename: 'news-schreiben',
    name: ['Eine News schreiben', 'Writing a news item'],
    answer: [
      `${steps('Wählen Sie aus, wer die News bekommt.', 'Schreiben Sie den Text. Überschrift und Anhänge sind freiwillig.', 'Entscheiden Sie, ob Sie eine Lesebestätigung möchten, und tippen Sie auf „Veröffentlichen“.')}<p>Mit „Später veröffentlichen“ erscheint die News von selbst zur gewählten Zeit.</p>`,
      `${steps('Choose who gets the news.', 'Write the text. A heading and attachments are optional.', 'Decide whether you want read receipts, and publish it.')}<p>With “Schedule publication” the news appears by itself at the chosen time.</p>`,
    ],
    related: [122, 123],
  },
  {
    id: 122,
    topic_id: NEWS,
    codename: 'lesebestaetigung',
    name: ['Wer hat meine News gelesen?', 'Who has read my news?'],
    answer: [
      '<p>Bei einer News mit Lesebestätigung steht, wie viele sie bestätigt haben. „Liste anzeigen“ nennt die Namen. Dort können Sie auch alle erinnern, die noch fehlen.</p>',
      '<p>A news item with read receipts shows how many people have confirmed it. Tap “View list” to see their names and to remind those who are missing.</p>',
    ],
    related: [121],
  },
  {
    id: 123,
    topic_id: NEWS,
    codename: 'umfrage-erstellen',
    name: ['Eine Umfrage machen', 'Asking people in a survey'],
    answer: [
      '<p>Umfragen gibt es in News und in Chats. Tippen Sie im Chat neben dem Textfeld auf das Plus und dann auf „Umfrage“. Sie legen fest, bis wann man antworten kann und wer die Ergebnisse sieht.</p>',
      '<p>There are surveys in news and in chats. In a chat, tap the plus beside the text field, then “Survey”. You decide how long people can answer and who sees the results.</p>',
    ],
    related: [121, 122],
  },
  {
    id: 131,
    topic_id: ACCOUNT,
    codename: 'passwort-vergessen',
    name: ['Ich habe mein Passwort vergessen', 'I have forgotten my password'],
    answer: [
      `${steps('Tippen Sie bei der Anmeldung auf „Passwort vergessen?“.', 'Geben Sie Ihre E-Mail-Adresse ein.', 'Öffnen Sie den Link in unserer E-Mail und wählen Sie ein neues Passwort.')}<p>Ohne E-Mail-Adresse im Account hilft Ihnen die Administration Ihrer Schule.</p>`,
      `${steps('Tap “Forgot your password?” where you sign in.', 'Enter your email address.', 'Open the link in our email and choose a new password.')}<p>If your account has no email address, the administration of your school can help.</p>`,
    ],
    related: [132],
  },
  {
    id: 132,
    topic_id: ACCOUNT,
    codename: 'mehrere-accounts',
    name: ['Mehrere Accounts auf einem Gerät', 'Several accounts on one device'],
    answer: [
      '<p>Sie sind Lehrkraft und haben selbst ein Kind an einer Schule? Öffnen Sie oben rechts das Menü, tippen Sie auf „Account wechseln“ und fügen Sie den zweiten Account hinzu. Danach wechseln Sie, ohne sich abzumelden.</p>',
      '<p>You are a teacher and have a child at a school, too? Open the menu at the top right, tap “Switch account” and add your second one. From then on you switch without signing out.</p>',
    ],
    related: [131],
  },
]
