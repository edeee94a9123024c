/*
 * Writes a table as an Excel file and reads one back. `workbook` builds the XML parts as strings
 * and leaves the archive to `zip`. `rowsOf` goes the other way: `partsOf` unpacks the XML files,
 * then regular expressions pick rows, cells and texts out of the sheet. Both directions share
 * `signs`, so that `plain` restores what `escaped` wrote.
 */
import { inflateRawSync } from 'node:zlib'
import { zip } from './zip.ts'

const head = '<?xml version="1.0" encoding="UTF-8" standalone="yes"?>'
const office = 'http://schemas.openxmlformats.org'
const main = `${office}/spreadsheetml/2006/main`
const relations = `${office}/officeDocument/2006/relationships`
const signs: [string, string][] = [
  ['&', '&amp;'],
  ['<', '&lt;'],
  ['>', '&gt;'],
  ['"', '&quot;'],
]
/**
 * `&` has to go first. Were it last, a less-than sign would become `&lt;` and then `&amp;lt;`.
 */
const escaped = (text: string) => signs.reduce((all, [sign, name]) => all.replaceAll(sign, name), text)
/**
 * Backwards, so that `&amp;` is undone last: `&amp;lt;` gives the text `&lt;`. The copy is needed
 * because `reverse` would turn `signs` itself around.
 */
const plain = (text: string) => [...signs].reverse().reduce((all, [sign, name]) => all.replaceAll(name, sign), text)

const relation = (id: string, kind: string, target: string) =>
  `<Relationship Id="${id}" Type="${relations}/${kind}" Target="${target}"/>`
const related = (...all: string[]) =>
  `<Relationships xmlns="${office}/package/2006/relationships">${all.join('')}</Relationships>`
const type = (name: string, kind: string) =>
  `<Override PartName="${name}" ContentType="application/vnd.openxmlformats-officedocument.spreadsheetml.${kind}+xml"/>`

/** A table as an Excel file. All its cells are text. */
export function workbook(rows: readonly string[][]): Uint8Array<ArrayBuffer> {
  // The text stands in the cell itself, so no part with shared strings is needed. `preserve` keeps
  // spaces at its edges.
  const cell = (text: string) => `<c t="inlineStr"><is><t xml:space="preserve">${escaped(text)}</t></is></c>`
  const lines = rows.map((row) => `<row>${row.map(cell).join('')}</row>`).join('')
  const parts = {
    '[Content_Types].xml': `<Types xmlns="${office}/package/2006/content-types"><Default Extension="rels" ContentType="application/vnd.openxmlformats-package.relationships+xml"/>${type('/xl/workbook.xml', 'sheet.main')}${type('/xl/worksheets/sheet1.xml', 'worksheet')}</Types>`,
    '_rels/.rels': related(relation('rId1', 'officeDocument', 'xl/workbook.xml')),
    'xl/workbook.xml': `<workbook xmlns="${main}" xmlns:r="${relations}"><sheets><sheet name="Liste" sheetId="1" r:id="rId1"/></sheets></workbook>`,
    'xl/_rels/workbook.xml.rels': related(relation('rId1', 'worksheet', 'worksheets/sheet1.xml')),
    'xl/worksheets/sheet1.xml': `<worksheet xmlns="${main}"><sheetData>${lines}</sheetData></worksheet>`,
  }
  const encoder = new TextEncoder()
  return zip(Object.entries(parts).map(([name, content]) => ({ name, content: encoder.encode(head + content) })))
}

/** Every Excel file is an archive. */
export const isWorkbook = (content: Buffer) => content.readUInt32LE(0) === 0x04034b50

/**
 * Goes by the directory at the end of the archive, since the header in front of a file may leave
 * the size at zero.
 */
function partsOf(content: Buffer): Map<string, string> {
  const parts = new Map<string, string>()
  // The last match counts, as the same four bytes can turn up in packed data before it.
  const end = content.lastIndexOf(Buffer.from('PK\x05\x06', 'latin1'))
  let place = content.readUInt32LE(end + 16)
  for (let left = content.readUInt16LE(end + 10); left; left--) {
    const packing = content.readUInt16LE(place + 10)
    const size = content.readUInt32LE(place + 20)
    const [title, more, comment] = [28, 30, 32].map((at) => content.readUInt16LE(place + at)) as [
      number,
      number,
      number,
    ]
    const name = content.toString('utf8', place + 46, place + 46 + title)
    const at = content.readUInt32LE(place + 42)
    // The header before the content has 30 bytes, then a name and an extra field. Their lengths
    // are read again here because the extra field may differ from the one in the directory.
    const begin = at + 30 + content.readUInt16LE(at + 26) + content.readUInt16LE(at + 28)
    const packed = content.subarray(begin, begin + size)
    // Packing 0 means stored as it is; anything else is taken for deflate.
    if (name.endsWith('.xml')) parts.set(name, (packing ? inflateRawSync(packed) : packed).toString('utf8'))
    place += 46 + title + more + comment
  }
  return parts
}

/**
 * A text with mixed formatting comes in several pieces, which are joined without a gap.
 */
const textIn = (xml: string) => [...xml.matchAll(/<t[^>]*>([^<]*)<\/t>/g)].map(([, text]) => plain(text!)).join('')
/**
 * Letters are digits to base 26 that start at 1, while the result starts at 0: `A` is 0, and `AB`
 * is 1 * 26 + 2 - 1 = 27.
 */
const columnOf = (name: string) => [...name].reduce((sum, letter) => sum * 26 + letter.charCodeAt(0) - 64, 0) - 1

/** The first sheet of an Excel file. */
export function rowsOf(content: Buffer): string[][] {
  const parts = partsOf(content)
  const shared = [...(parts.get('xl/sharedStrings.xml') ?? '').matchAll(/<si>(.*?)<\/si>/gs)].map(([, xml]) =>
    textIn(xml!),
  )
  return [...(parts.get('xl/worksheets/sheet1.xml') ?? '').matchAll(/<row[^>]*>(.*?)<\/row>/gs)].map(([, row]) => {
    const cells: string[] = []
    for (const [, looks = '', inside = ''] of row!.matchAll(/<c([^>]*?)(?:\/>|>(.*?)<\/c>)/gs)) {
      const column = /r="([A-Z]+)/.exec(looks)?.[1]
      const value = /<v>([^<]*)</.exec(inside)?.[1] ?? ''
      // With `t="s"` the value is an index into `shared`. Numbers stay the text that the file
      // holds.
      const text = looks.includes('t="s"')
        ? shared[Number(value)]!
        : inside.includes('<is>')
          ? textIn(inside)
          : plain(value)
      // Files may leave out empty cells, so the column in `r` decides the place. Without it the
      // cell follows the last one.
      cells[column ? columnOf(column) : cells.length] = text
    }
    // Fills the gaps: cells in A and C give three entries, the middle one empty. Rows can still
    // differ in length.
    return Array.from(cells, (cell) => cell ?? '')
  })
}
