/** By width and height in points, with room for a hole punch. */
const page = { width: 595, height: 842, left: 57, top: 780 }
const lineHeight = 16
/**
 * The last line stands at 780 - 43 * 16 = 92 points from the lower edge, so a higher line or more
 * of them soon run off the page.
 */
const linesOnPage = 44

interface PrintedLine {
  /** One text for each column. */
  cells: readonly string[]
  isBold?: boolean
}

/** The built-in fonts of PDF know western letters only: all others lose their marks. */
const inFont = (text: string): string =>
  [...text].map((sign) => (sign.charCodeAt(0) < 256 ? sign : sign.normalize('NFD')[0]!.replace(/[^ -~]/, '?'))).join('')
/**
 * Parentheses enclose a string in PDF, so one inside the text needs a backslash, as does the
 * backslash itself.
 */
const escaped = (text: string): string => inFont(text).replace(/[\\()]/g, '\\$&')

/** Where the columns of lines with so many cells begin: the longer their texts, the more room they have. */
function findColumns(lines: readonly PrintedLine[], count: number): number[] {
  const alike = lines.filter(({ cells }) => cells.length === count)
  // Lengths are held between 12 and 36, so one long text can't squeeze out the others. Columns of
  // 10 and 50 signs count as 12 and 36: the second begins at 57 + 481 * 12 / 48, rounded to 177.
  const lengths = Array.from({ length: count }, (_, column) =>
    Math.max(12, ...alike.map(({ cells }) => Math.min(36, cells[column]!.length + 2))),
  )
  const sum = (some: readonly number[]): number => some.reduce((all, length) => all + length, 0)
  const width = page.width - 2 * page.left
  return lengths.map((_, column) => Math.round(page.left + (width * sum(lengths.slice(0, column))) / sum(lengths)))
}

function drawPage(lines: readonly PrintedLine[], all: readonly PrintedLine[]): string {
  const drawn = lines.flatMap(({ cells, isBold }, line) => {
    // Measured on the lines of all pages, so that columns don't shift from one page to the next.
    const places = findColumns(all, cells.length)
    const height = page.top - line * lineHeight
    return cells.map((cell, column) => `BT /${isBold ? 'B' : 'F'} 10 Tf ${places[column]} ${height} Td (${escaped(cell)}) Tj ET`)
  })
  return drawn.join('\n')
}

/** Lines of text as a PDF document. */
export function writePdf(lines: readonly PrintedLine[]): Uint8Array<ArrayBuffer> {
  // An empty list still gives one blank page.
  const pages = Array.from({ length: Math.ceil(lines.length / linesOnPage) || 1 }, (_, place) =>
    drawPage(lines.slice(place * linesOnPage, (place + 1) * linesOnPage), lines),
  )
  const font = (name: string): string => `<< /Type /Font /Subtype /Type1 /BaseFont /${name} /Encoding /WinAnsiEncoding >>`
  // An object's number is its place in the list below, from 1. Pages take 5, 7, 9 and their
  // contents 6, 8, 10; another object put before them must raise this.
  const first = 5
  const objects = [
    '<< /Type /Catalog /Pages 2 0 R >>',
    `<< /Type /Pages /Count ${pages.length} /Kids [${pages.map((_, place) => `${first + 2 * place} 0 R`).join(' ')}] >>`,
    font('Helvetica'),
    font('Helvetica-Bold'),
    ...pages.flatMap((content, place) => [
      `<< /Type /Page /Parent 2 0 R /MediaBox [0 0 ${page.width} ${page.height}] /Contents ${first + 2 * place + 1} 0 R ` +
        '/Resources << /Font << /F 3 0 R /B 4 0 R >> >> >>',
      `<< /Length ${content.length} >>\nstream\n${content}\nendstream`,
    ]),
  ]
  let text = '%PDF-1.4\n'
  // Offsets must be in bytes. Counting signs is enough, because inFont leaves only those that
  // latin1 writes as one byte.
  const places = objects.map((object, index) => {
    const place = text.length
    text += `${index + 1} 0 obj\n${object}\nendobj\n`
    return place
  })
  // Readers expect entries of exactly 20 bytes, so the space before the line break has to stay.
  const table = places.map((place) => `${String(place).padStart(10, '0')} 00000 n \n`).join('')
  const end = `trailer\n<< /Size ${objects.length + 1} /Root 1 0 R >>\nstartxref\n${text.length}\n%%EOF`
  return new Uint8Array(Buffer.from(`${text}xref\n0 ${objects.length + 1}\n0000000000 65535 f \n${table}${end}`, 'latin1'))
}
