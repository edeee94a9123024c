/**
 * Writes a PDF by hand: lines are split into pages of this many, pages become numbered objects,
 * and a table of their positions closes the file.
 */
const LINES = 40

/** Pages of plain text, large enough to be cut and handed out. */
export function pdf(lines: string[]): Uint8Array<ArrayBuffer> {
  // No lines still give one empty page; 41 lines give two.
  const pages = Array.from({ length: Math.max(1, Math.ceil(lines.length / LINES)) }, (_, index) =>
    lines.slice(index * LINES, (index + 1) * LINES),
  )
  const written = (line: string) => `(${line.replace(/[\\()]/g, '\\$&')}) Tj T*`
  const contents = pages.map((page) => `BT /F1 11 Tf 18 TL 50 790 Td ${page.map(written).join('\n')} ET`)
  // The order fixes the numbers: catalog 1, pages 2, font 3, then page and content in pairs, 4 and
  // 5, 6 and 7.
  const objects = [
    '<< /Type /Catalog /Pages 2 0 R >>',
    `<< /Type /Pages /Count ${pages.length} /Kids [${pages.map((_, index) => `${4 + index * 2} 0 R`).join(' ')}] >>`,
    '<< /Type /Font /Subtype /Type1 /BaseFont /Helvetica /Encoding /WinAnsiEncoding >>',
    ...contents.flatMap((content, index) => [
      `<< /Type /Page /Parent 2 0 R /MediaBox [0 0 595 842] /Contents ${5 + index * 2} 0 R /Resources << /Font << /F1 3 0 R >> >> >>`,
      `<< /Length ${content.length} >>\nstream\n${content}\nendstream`,
    ]),
  ]
  let file = '%PDF-1.4\n'
  // Positions are counted in characters. They are right as bytes because latin1 writes one byte
  // for each.
  const starts = objects.map((object, index) => {
    const start = file.length
    file += `${index + 1} 0 obj\n${object}\nendobj\n`
    return `${String(start).padStart(10, '0')} 00000 n \n`
  })
  const table = `xref\n0 ${objects.length + 1}\n0000000000 65535 f \n${starts.join('')}`
  const end = `trailer\n<< /Size ${objects.length + 1} /Root 1 0 R >>\nstartxref\n${file.length}\n%%EOF`
  return Uint8Array.from(Buffer.from(file + table + end, 'latin1'))
}
