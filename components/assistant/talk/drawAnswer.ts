import { cleanMarkup } from '../../../kit/texts/markup.ts'
import { readFigure } from '../../../kit/texts/readFigure.ts'
import { writeFigure } from '../../../kit/texts/writeFigure.ts'
import type { AnswerContext, IntentAnswer } from '../../../wire/assistant/invokeIntent.ts'
import { fillLayout } from '../../host/lookups/fillLayout.ts'
import { ofGreeting } from './Conversation.ts'

const isNumber = (style?: string): boolean => style === 'vek-numberClass'
const round = (value: number, places: number): number => Number(value.toFixed(places))

/** The sum of each column of numbers; what is no number is left out. */
export function getTotalData([first]: readonly AnswerContext[]): (number | null)[] {
  const { colStyle = [], rows = [] } = first ?? {}
  if (!rows.length) return colStyle.map(() => 0)
  return colStyle.map((style, place) =>
    isNumber(style)
      ? round(
          rows.reduce((sum, row) => sum + (readFigure(row[place]) ?? 0), 0),
          2,
        )
      : null,
  )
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
    if (!isNumber(colStyle[place])) return place ? '' : 'Total'
    return writeFigure(total ?? 0, rows.some((row) => /\.\d/.test(String(row[place] ?? ''))) ? 2 : 0)
  })
  const line = drawLine(cells, colStyle)
  line.className = 'total'
  return line
}

function fill(template: string, context: AnswerContext): DocumentFragment {
  const filled = fillLayout(template.replace(lines, '<tbody data-lines="$1"></tbody>'), context, '')
  for (const place of filled.querySelectorAll<HTMLElement>('[data-lines]'))
    place.append(
      ...(place.dataset.lines === 'rows' ? (context.rows ?? []).map((row) => drawLine(row, context.colStyle ?? [])) : [drawTotal(context)]),
    )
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
  const isEmpty = !bubble.textContent?.trim() && !bubble.querySelector('img, svg')
  if (isEmpty && identity !== ofGreeting) bubble.textContent = 'Nothing was found.'
  return bubble
}
