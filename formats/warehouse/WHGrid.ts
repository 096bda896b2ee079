import { fillIn } from '../../kit/texts/fillIn.ts'
import { text } from '../texts.ts'
import { addEventsToCanvas } from './addEventsToCanvas.ts'
import { drawShape } from './drawShape.ts'
import { svg } from './svg.ts'
import { Tooltip } from './Tooltip.ts'
import { wordsOf } from './wordsOf.ts'

/** Column and row of a place, both counted from 0. */
export type Point = readonly [column: number, row: number]
/** A place on the drawing. */
export type Cord = readonly [x: number, y: number]

/** A warehouse from above, drawn in its own measures and enlarged as a whole. Scripts of the page know its operations by these names. */
export class WHGrid {
  csp = 4
  readonly margin = 12
  readonly locMargin = 8
  xCord = new Uint32Array()
  yCord = new Uint32Array()
  readonly mainCont = Object.assign(document.createElement('div'), { className: 'whMap-frame' })
  readonly canvas = svg('svg', { class: 'whMap', role: 'group' })
  readonly table = svg('g', {})
  readonly toolTips: Record<string, string> = {}
  toolTip?: Tooltip
  #blocks: SVGElement[] = []
  /** The numbers at each place, and where they are written. */
  readonly #counts = new Map<string, { written: SVGElement; counts: number[] }>()

  constructor(
    readonly cont: HTMLElement,
    readonly cellWidth: number,
    readonly cellHeight: number,
    readonly rows: number,
    readonly columns: number,
  ) {
    this.canvas.append(this.table)
    this.mainCont.append(this.canvas)
    cont.replaceChildren(this.mainCont)
    addEventsToCanvas(this)
  }

  /** Takes effect only before `init`. */
  setCellSpacing(pixels: number): void {
    this.csp = pixels
  }

  init(): void {
    const { cellWidth, cellHeight, rows, columns, csp, margin, locMargin } = this
    this.xCord = Uint32Array.from({ length: columns }, (_, i) => i * (cellWidth + csp + locMargin) + csp + margin)
    this.yCord = Uint32Array.from({ length: rows }, (_, j) => j * (cellHeight + csp) + csp + margin)
    const width = columns * cellWidth + (columns + 1) * csp + (columns - 1) * locMargin + margin
    const height = rows * cellHeight + (rows + 1) * csp + margin
    this.canvas.setAttribute('viewBox', `0 0 ${width} ${height + 5}`)
    this.mainCont.style.setProperty('--whole', String(width))
    this.#blocks = Array.from({ length: rows * columns }, (_, index) => {
      const [x, y] = [this.xCord[index % columns]!, this.yCord[Math.floor(index / columns)]!]
      return svg('rect', { class: 'cell', x, y, width: cellWidth, height: cellHeight, rx: 3 })
    })
    this.table.append(...this.#blocks)
    for (const [i, x] of this.xCord.entries()) this.#write(x + cellWidth / 2 - 4 * String(i + 1).length, margin - 4, i + 1, 'label')
    for (const [j, y] of this.yCord.entries()) this.#write(0, y + csp + cellHeight / 2, j + 1, 'label')
  }

  block([column, row]: Point): SVGElement | undefined {
    return column >= 0 && column < this.columns ? this.#blocks[row * this.columns + column] : undefined
  }

  /** Marks a place where something is to be taken. Readers of the screen find them in the order of the way. */
  selectCell(column: number, row: number): void {
    const block = this.block([column, row])
    if (!block || block.classList.contains('stop')) return
    block.classList.add('stop')
    this.table.append(block)
  }

  drawPoint([column, row]: Point): void {
    this.canvas.append(svg('circle', { class: 'turn', cx: this.xCord[column]!, cy: this.yCord[row]!, r: 3 }))
  }

  line([x1, y1]: Cord, [x2, y2]: Cord, color?: string): void {
    const line = svg('line', { class: 'way', x1, y1, x2, y2 })
    if (color) line.style.stroke = color
    this.canvas.append(line)
  }

  /** The end of one way is the start of the next, and has its number once. Whoever comes to a place again finds both side by side. */
  drawCount([column, row]: Point, count: number): void {
    const place = `${column},${row}`
    const { written, counts } = this.#counts.get(place) ?? {
      written: this.#write(this.xCord[column]! + 3, this.yCord[row]! + 10, count, 'count'),
      counts: [],
    }
    if (!counts.includes(count)) counts.push(count)
    written.textContent = counts.join(' ')
    this.#counts.set(place, { written, counts })
  }

  #write(x: number, y: number, words: number, style: string): SVGElement {
    const text = svg('text', { class: style, x, y })
    text.textContent = String(words)
    this.canvas.append(text)
    return text
  }

  addToolTipInfo(place: string, markup: string): void {
    this.toolTips[place.replace(/\s/g, '')] = markup
  }

  setLocationId(place: string): void {
    const [column = -1, row = -1] = place.split(',').map((number) => Number.parseInt(number, 10))
    const block = this.block([column, row])
    if (!block) return
    block.setAttribute('data-loc-code', place)
    // Who can't point at it comes there by keys.
    const words = wordsOf(this.toolTips[`${column},${row}`] ?? '')
    Object.assign(block, { role: 'button', tabIndex: 0, ariaLabel: `${fillIn(text.spot, column + 1, row + 1)} ${words}` })
  }

  /** Column and row of the place there; what is missing lies between two of them. */
  getLocationCord(x: number, y: number): number[] {
    const column = this.xCord.findIndex((left) => left <= x && x <= left + this.cellWidth)
    const row = this.yCord.findIndex((top) => top <= y && y <= top + this.cellHeight)
    return [column, row].filter((found) => found >= 0)
  }

  setToolTip(x: number, y: number, content: string): void {
    this.toolTip ??= new Tooltip(() => this.canvas.querySelector('.open')?.classList.remove('open'))
    const { toolTip } = this
    const wasThere = toolTip.isAttach()
    toolTip.setHTML(content)
    if (!wasThere) toolTip.attach()
    if (wasThere) toolTip.update(x, y)
    else toolTip.show(x, y)
  }

  /** The picture of the way, without the places, as a PNG. */
  getDataURL(): string {
    const [, , width = 0, height = 0] = this.canvas.getAttribute('viewBox')?.split(' ').map(Number) ?? []
    const surface = Object.assign(document.createElement('canvas'), { width, height })
    const context = surface.getContext('2d')!
    for (const shape of this.canvas.querySelectorAll<SVGElement>(':scope > :not(g)')) drawShape(context, shape)
    return surface.toDataURL()
  }
}
