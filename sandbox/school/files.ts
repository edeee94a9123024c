/*
 * Makes the demo school's files, with their bytes produced in code: SVG pictures, one-page PDFs
 * and a WAV sound. The contents are built once, when the module loads, and createFiles attaches
 * names, types and ids to them on each call. createShelf adds a small tree in which children carry
 * the uuid of their parent, so a folder has to be created before what lies in it.
 */
import { createFile, type StoredFile } from '../records/file.ts'
import { ago, DAY, moment } from '../times.ts'

const bytes = (content: string) => new TextEncoder().encode(content)

/** A drawn landscape with a word on it, in place of a photo. */
const picture = (words: string, sky: string, hills: string, sun: string) =>
  bytes(`<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 960 540" width="960" height="540">
  <defs><linearGradient id="a" x2="0" y2="1"><stop stop-color="${sky}"/><stop offset="1" stop-color="#fff"/></linearGradient></defs>
  <path fill="url(#a)" d="M0 0h960v540H0z"/><circle cx="640" cy="120" r="56" fill="${sun}"/>
  <path fill="${hills}" opacity=".45" d="M0 390q150-120 320-40t330-30 310 40v180H0z"/>
  <path fill="${hills}" d="M0 460q230-90 470-20t490-40v140H0z"/>
  <text x="480" y="290" text-anchor="middle" font-family="system-ui" font-size="64" font-weight="600" fill="#12343b">${words}</text></svg>`)

/** One page with a few lines, as a PDF. */
function letter(title: string, ...lines: string[]) {
  // Parentheses delimit a string in PDF and a backslash escapes, so each of them gets a backslash
  // in front.
  const escaped = (line: string) => line.replace(/[\\()]/g, '\\$&')
  const drawn = lines.map((line, index) => `/F1 12 Tf 1 0 0 1 72 ${700 - 20 * index} Tm (${escaped(line)}) Tj`)
  const page = `BT /F1 20 Tf 1 0 0 1 72 750 Tm (${escaped(title)}) Tj ${drawn.join(' ')} ET`
  const objects = [
    '<</Type/Catalog/Pages 2 0 R>>',
    '<</Type/Pages/Kids[3 0 R]/Count 1>>',
    '<</Type/Page/Parent 2 0 R/MediaBox[0 0 595 842]/Contents 4 0 R/Resources<</Font<</F1 5 0 R>>>>>>',
    `<</Length ${page.length}>>stream\n${page}\nendstream`,
    '<</Type/Font/Subtype/Type1/BaseFont/Helvetica/Encoding/WinAnsiEncoding>>',
  ]
  let content = '%PDF-1.4\n'
  const places = objects.map((object, index) => {
    // The object's byte offset, taken before the object is appended; the first is 9, the length of
    // the header line. Padding to ten digits keeps each entry of the table at the required 20
    // bytes.
    const place = content.length
    content += `${index + 1} 0 obj${object}endobj\n`
    return `${String(place).padStart(10, '0')} 00000 n \n`
  })
  // The six entries are the free entry 0 and the five objects. content.length is where xref
  // begins, as this part is joined directly to content.
  const end = `xref\n0 6\n0000000000 65535 f \n${places.join('')}trailer<</Size 6/Root 1 0 R>>\nstartxref\n${content.length}\n%%EOF`
  // Writes one byte per character, which is what makes the string lengths above valid as byte
  // offsets. Text has to stay below code 256: ü is 252 here and in WinAnsi, while € (8364) would
  // wrap to 172.
  return Uint8Array.from(content + end, (sign) => sign.charCodeAt(0))
}

/** Three seconds of somebody humming, as a sound file. */
function hum() {
  const rate = 8000
  const seconds = 3
  const melody = [262, 330, 392, 523, 392, 330]
  const sound = new Uint8Array(44 + rate * seconds)
  const head = new DataView(sound.buffer)
  // The dashes hold the place of the size written at offset 4, so this has to come before it.
  sound.set(bytes('RIFF----WAVEfmt '))
  sound.set(bytes('data'), 36)
  head.setUint32(4, sound.length - 8, true)
  head.setUint32(16, 16, true)
  head.setUint32(20, 0x00010001, true) // plain samples, one channel
  head.setUint32(24, rate, true)
  head.setUint32(28, rate, true)
  head.setUint32(32, 0x00080001, true) // of 8 bits
  head.setUint32(40, rate * seconds, true)
  for (let index = 0; index < rate * seconds; index++) {
    const time = index / rate
    // Each tone lasts half a second and fades from 1 to about 0.08; at 1.2 seconds the third tone
    // (392) has sunk to about 0.37.
    const fading = Math.exp(-5 * (time % 0.5))
    // Eight-bit samples are unsigned with silence at 128; a swing of 90 stays between 38 and 218
    // and can't wrap.
    sound[44 + index] = 128 + 90 * fading * Math.sin(2 * Math.PI * melody[Math.floor(time * 2)]! * time)
  }
  return sound
}

// the same for every school
const CONTENTS = {
  feast: picture('Schulfest', '#8fd3e8', '#4a8f5d', '#ffd166'),
  garden: picture('Schulgarten', '#cfe8d5', '#5b8c3e', '#ffb703'),
  letter: letter('Elternbrief', 'Liebe Eltern,', 'am Freitag endet der Unterricht um 12:15 Uhr.'),
  board: picture('Fabeln: Moral', '#dfe7ea', '#0b6477', '#f4a261'),
  sheet: letter('Kommasetzung', '1. Setze die Kommas.', '2. Begründe jedes Komma.'),
  voice: hum(),
}

type Plan = [id: number, name: string, type: string, cloud: number, content: keyof typeof CONTENTS]

const PLANS: Plan[] = [
  [1, 'Schulfest.svg', 'image/svg+xml', 0, 'feast'],
  [2, 'Schulgarten.svg', 'image/svg+xml', 0, 'garden'],
  [3, 'Elternbrief.pdf', 'application/pdf', 0, 'letter'],
  [4, 'Tafelbild Fabeln.svg', 'image/svg+xml', 5012, 'board'],
  [5, 'Arbeitsblatt Kommasetzung.pdf', 'application/pdf', 5012, 'sheet'],
  [6, 'Sprachnachricht.wav', 'audio/wav', 5012, 'voice'],
]

/** Files of the demo school's news (without a cloud) and of the class 7b. */
export function createFiles(): StoredFile[] {
  const details = { user_id: 7, created_at: moment(ago(2 * DAY)) }
  const folder = createFile(7, {
    ...details,
    cloud_id: 5012,
    name: 'Abgabe Fabeln',
    file_type: 'DIR',
    is_protected_folder: true,
  })
  const files = PLANS.map(([id, name, type, cloud_id, content]) =>
    createFile(id, {
      ...details,
      name,
      type,
      cloud_id,
      content: CONTENTS[content],
      duration_in_seconds: content === 'voice' ? 3000 : null,
    }),
  )
  return [...files, folder, ...createShelf(details)]
}

/** The folder of the German lessons, with the school trip in it. */
function createShelf(details: Pick<StoredFile, 'user_id' | 'created_at'>): StoredFile[] {
  // Goes up with each add, so the order of the calls sets the ids: 20 for Deutsch, 21 for
  // Klassenfahrt, up to 27.
  let id = 20
  const add = (name: string, parent?: StoredFile, more: Partial<StoredFile> = {}) => {
    // A name without a dot makes a folder, so a folder's name can't contain one.
    const isFolder = !name.includes('.')
    const kind = isFolder
      ? { file_type: 'DIR' as const }
      : { type: 'application/octet-stream', content: CONTENTS.sheet }
    const place = { cloud_id: 5012, parent_id: parent?.uuid ?? null }
    // more comes last so that it can replace the type and content from kind, as it does for the
    // drawing.
    return createFile(id++, { ...details, ...place, ...kind, name, ...more })
  }
  const german = add('Deutsch')
  const trip = add('Klassenfahrt', german)
  return [
    german,
    trip,
    add('Fotos', trip),
    add('Einverständnis der Eltern', trip, { is_protected_folder: true }),
    add('Packliste.docx', trip),
    add('Einverständniserklärung Klassenfahrt Borkum 2027.docx', german),
    add('Leseliste.xlsx', german, { is_collaborative: true }),
    add('Tafelbild Fabeln.svg', german, { type: 'image/svg+xml', content: CONTENTS.board }),
  ]
}
