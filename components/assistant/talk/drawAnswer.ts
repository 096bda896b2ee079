import { cleanMarkup } from '../../../kit/texts/markup.ts'
import { readFigure } from '../../../kit/texts/readFigure.ts'
import { writeFigure } from '../../../kit/texts/writeFigure.ts'
import type { AnswerContext, IntentAnswer } from '../../../wire/assistant/invokeIntent.ts'
import { fillLayout } from '../../host/lookups/fillLayout.ts'
import { ofGreeting } from './Conversation.ts'

const isNumber = (style?: string): boolean => style === 'vek-numberClass'
const round = (value: number, places: number): number => Number(value.toFixed(places))

/** A cell with nothing but a dash is empty, too. */
const figureIn = (cell: unknown): number | undefined => (/[\p{L}\p{N}]/u.test(String(cell ?? '')) ? readFigure(cell) : 0)

/** The sum of each column of numbers; nothing where one of them can't be read, such as "(200.00)": without it the sum would be wrong. */
export function getTotalData([first]: readonly AnswerContext[]): (number | null)[] {
  const { colStyle = [], rows = [] } = first ?? {}
  if (!rows.length) return colStyle.map(() => 0)
  return colStyle.map((style, place) => {
    const sum = rows.reduce((all, row) => all + (figureIn(row[place]) ?? Number.NaN), 0)
    return isNumber(style) && Number.isFinite(sum) ? round(sum, 2) : null
  })
}

/**
 * Where a template wants lines of its table. The browser throws out of a table what is no part of one, so an empty body stands there until
 * the lines are made.
 */
const lines = /\{\{\s*context\.(rows|total)\s*\}\}/g

/** Such as "IN-03437" or "12-Jan-2027": the browser would break them at each "-". */
const isCode = (text: string): boolean => /^\S{1,12}$/.test(text)

function drawLine(cells: readonly unknown[], styles: readonly string[]): HTMLElement {
  const line = document.createElement('tr')
  for (const [place, value] of cells.entries()) {
    const textContent = String(value ?? '')
    const cell = Object.assign(document.createElement('td'), { className: styles[place] ?? '', textContent })
    cell.classList.toggle('oneWord', isCode(textContent))
    line.append(cell)
  }
  return line
}

/** As many decimals as the numbers above it have. */
function drawTotal(context: AnswerContext): HTMLElement {
  const { colStyle = [], rows = [] } = context
  const cells = getTotalData([context]).map((total, place) => {
    if (total === null) return place ? '' : 'Total'
    return writeFigure(total, rows.some((row) => /\.\d/.test(String(row[place] ?? ''))) ? 2 : 0)
  })
  const line = drawLine(cells, colStyle)
  line.className = 'total'
  return line
}

const drawLines = {
  rows: ({ rows = [], colStyle = [] }: AnswerContext) => rows.map((row) => drawLine(row, colStyle)),
  total: (context: AnswerContext) => [drawTotal(context)],
}

/** Lines for which the template has no place of this kind, such as those of its loops, stand plainly below it. */
function fill(template: string, context: AnswerContext): DocumentFragment {
  const filled = fillLayout(template.replace(lines, '<tbody data-lines="$1"></tbody>'), context, '')
  const left: HTMLElement[] = []
  for (const [kind, draw] of Object.entries(drawLines)) {
    const places = filled.querySelectorAll(`[data-lines="${kind}"]`)
    for (const place of places) place.append(...draw(context))
    if (!places.length && template.includes(`context.${kind}`)) left.push(...draw(context))
  }
  const table = Object.assign(document.createElement('table'), { className: 'table' })
  table.append(...left.filter((line) => line.childElementCount))
  if (table.rows.length) filled.append(table)
  return filled
}

/** What the assistant has answered: markup, or its template with each of the things that it speaks of. */
export function drawAnswer({ identity, response, template }: IntentAnswer): HTMLElement {
  const bubble = Object.assign(document.createElement('div'), { className: 'msg-bubble vek-chat-bubble-from' })
  if (typeof response === 'string') bubble.append(cleanMarkup(response))
  else {
    bubble.id = 'vek-style-1' // style sheets of companies know answers with a template by it
    bubble.append(...response.map((context) => fill(template, context)))
  }
  const isEmpty = typeof response === 'string' ? !response.trim() : !response.length
  if (isEmpty && identity !== ofGreeting) bubble.textContent = 'Nothing was found.'
  return bubble
}
