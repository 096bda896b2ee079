/** Lines of cells as spreadsheets copy and take them: a tab between the cells, and quotes around one that has a tab or a line end itself. */
export const writeTabbed = (lines: readonly (readonly string[])[]): string =>
  lines.map((cells) => cells.map((cell) => (/^"|[\t\r\n]/.test(cell) ? `"${cell.replaceAll('"', '""')}"` : cell)).join('\t')).join('\r\n')

const cell = /("(?:[^"]|"")*"(?=[\t\r\n]|$)|[^\t\r\n]*)(\t|\r?\n|\r|$)/y

/** Empty lines are left out: spreadsheets end with one. */
export function readTabbed(text: string): string[][] {
  const lines: string[][] = [[]]
  for (let at = 0; at < text.length; at = cell.lastIndex) {
    cell.lastIndex = at
    const [, written = '', end = ''] = cell.exec(text)!
    const isQuoted = written.length > 1 && written.startsWith('"') && written.endsWith('"')
    lines.at(-1)!.push(isQuoted ? written.slice(1, -1).replaceAll('""', '"') : written)
    if (end !== '\t') lines.push([])
  }
  return lines.filter((cells) => cells.some((one) => one.trim()))
}
