import { createFile, type StoredFile } from '../records/file.ts'
import { ago, DAY, moment } from '../times.ts'

const bytes = (content: string) => new TextEncoder().encode(content)

/** A drawn landscape with a word on it, in place of a photo. */
const picture = (words: string, sky: string, hills: string, sun: string) =>
  bytes(`<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 960 540" width="960" height="540">
  <defs><linearGradient id="a" x2="0" y2="1"><stop stop-color="${sky}"/><stop offset="1" stop-color="#fff"/></linearGradient></defs>
  <path fill="url(#a)" d="M0 0h960v540H0z"/><circle cx="760" cy="130" r="62" fill="${sun}"/>
  <path fill="${hills}" opacity=".45" d="M0 390q150-120 320-40t330-30 310 40v180H0z"/>
  <path fill="${hills}" d="M0 460q230-90 470-20t490-40v140H0z"/>
  <text x="64" y="250" font-family="system-ui" font-size="64" font-weight="600" fill="#12343b">${words}</text></svg>`)

/** One page with a few lines, as a PDF. */
function letter(title: string, ...lines: string[]) {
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
    const place = content.length
    content += `${index + 1} 0 obj${object}endobj\n`
    return `${String(place).padStart(10, '0')} 00000 n \n`
  })
  const end = `xref\n0 6\n0000000000 65535 f \n${places.join('')}trailer<</Size 6/Root 1 0 R>>\nstartxref\n${content.length}\n%%EOF`
  return Uint8Array.from(content + end, (sign) => sign.charCodeAt(0))
}

type Plan = [id: number, name: string, type: string, cloud: number, content: Uint8Array<ArrayBuffer>]

/** Files of the demo school's news (without a cloud) and chats. */
export function createFiles(): StoredFile[] {
  const created_at = moment(ago(2 * DAY))
  const plans: Plan[] = [
    [1, 'Sommerfest.svg', 'image/svg+xml', 0, picture('Sommerfest', '#8fd3e8', '#4a8f5d', '#ffd166')],
    [2, 'Schulgarten.svg', 'image/svg+xml', 0, picture('Schulgarten', '#cfe8d5', '#5b8c3e', '#ffb703')],
    [
      3,
      'Elternbrief.pdf',
      'application/pdf',
      0,
      letter('Elternbrief', 'Liebe Eltern,', 'am Freitag endet der Unterricht um 12:15 Uhr.'),
    ],
    [4, 'Tafelbild Fabeln.svg', 'image/svg+xml', 5012, picture('Fabeln: Moral', '#dfe7ea', '#0b6477', '#f4a261')],
    [
      5,
      'Arbeitsblatt Kommasetzung.pdf',
      'application/pdf',
      5012,
      letter('Kommasetzung', '1. Setze die Kommas.', '2. Begründe jedes Komma.'),
    ],
  ]
  return plans.map(([id, name, type, cloud_id, content]) =>
    createFile(id, { name, type, cloud_id, content, user_id: 7, created_at, duration_in_seconds: null }),
  )
}
