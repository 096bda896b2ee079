import { escapeMarkup } from '../../../kit/texts/fillTemplate.ts'
import { cleanMarkup } from '../../../kit/texts/markup.ts'
import type { FigureRow } from '../../../wire/figures/componentData.ts'
import type { CardLayout } from '../../../wire/figures/reportMetadata.ts'

interface CardManner {
  /** Of the component, for layouts that name it. */
  parentId: string
  /** What a link in the layout hands on: "&region=N". */
  parameters: string
  /** A card was tapped. */
  tapped?(row: FigureRow, card: HTMLElement): void
}

/** The names between braces; what stands behind the last brace has none. */
const placeholdersOf = (markup: string): string[] =>
  markup
    .split('}')
    .slice(0, -1)
    .map((piece) => piece.slice(piece.indexOf('{') + 1))
    .filter(Boolean)

const asPattern = (name: string): string => name.replace(/[.*+?^${}()|[\]\\]/g, '\\$&')

/**
 * A layout with the values of a row. A name is replaced wherever it stands, and all at once: what a value says is neither markup nor another
 * name.
 */
export function fillCard(markup: string, row: FigureRow, { parentId, parameters }: CardManner): string {
  const names = placeholdersOf(markup).sort((one, other) => other.length - one.length)
  const values: FigureRow = { ...row, a_tag_parentid: parentId, PARAMETERLIST: parameters }
  const pattern = new RegExp([...names, 'PARAMETERLIST'].map(asPattern).concat('[{}]').join('|'), 'g')
  return markup.replace(pattern, (name) => escapeMarkup(values[name] ?? ''))
}

const block = (className: string): HTMLElement => Object.assign(document.createElement('div'), { className })

/** The rows of a component as cards, in the markup that its description has for them. */
export function createCardView(layout: CardLayout, rows: readonly FigureRow[], manner: CardManner): HTMLElement {
  const around = block(`cardScrlPnl cardVPnl fromServer${layout.orientation === 'vertical' ? ' cardsUpright' : ''}`)
  if (layout.orientation === 'vertical') around.id = 'hOuterPnlFinal'
  if (layout.orientation !== 'vertical' && layout.kind === 'table') {
    around.append(cleanMarkup(fillTable(layout.markup, rows, manner)))
    const lines = around.querySelectorAll<HTMLElement>('tbody > tr')
    // The layout of a row may have several lines.
    for (const [place, line] of lines.entries()) lead(line, rows[Math.floor((place * rows.length) / lines.length)]!, manner)
    return around
  }
  for (const row of rows) {
    const card = block('cardhorizontalPnl')
    card.append(cleanMarkup(fillCard(layout.markup, row, manner)))
    lead(card, row, manner)
    around.append(card)
  }
  return around
}

/** The body of the table is the layout of a row. */
function fillTable(markup: string, rows: readonly FigureRow[], manner: CardManner): string {
  const [, head = markup, line = '', foot = ''] = /^(.*?<tbody[^>]*>)(.*?)(<\/tbody>.*)$/s.exec(markup) ?? []
  return head + rows.map((row) => fillCard(line, row, manner)).join('') + foot
}

function lead(card: HTMLElement, row: FigureRow, { tapped }: CardManner): void {
  if (!tapped) return
  Object.assign(card, { role: 'button', tabIndex: 0 })
  card.classList.add('leads')
  card.addEventListener('click', () => tapped(row, card))
  card.addEventListener('keydown', (event) => {
    if (!['Enter', ' '].includes(event.key)) return
    event.preventDefault()
    tapped(row, card)
  })
}
