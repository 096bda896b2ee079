/*
 * Shows a panel in which the user moves the fields of a report between rows, columns and values,
 * takes them out, or chooses how they are summed. Each change makes a new report with the
 * functions of arrange.ts and goes through `take`, which keeps it, tells the caller, draws the
 * panel again and gives the focus back. The current `report` and the `open` field are the state
 * that all handlers share. Fields are compared as objects, not by id, as one column may stand in
 * the report twice.
 */
import { html, nothing, render, type TemplateResult } from 'lit'
import { keyed } from 'lit/directives/keyed.js'
import arrowDown from 'lucide-static/icons/arrow-down.svg?raw'
import arrowUp from 'lucide-static/icons/arrow-up.svg?raw'
import { icon } from '../../../kit/icon.ts'
import { openOver } from '../../host/openOver.ts'
import { exchange, isAway, move, put } from './arrange.ts'
import { type GridType, type PivotReport, type Place, places, type ReportField, type SumWay, sumWays } from './PivotReport.ts'

const names: Record<Place, string> = { rows: 'Rows', columns: 'Columns', measures: 'Values' }
const types: Record<GridType, string> = { tree: 'Levels', olap: 'Columns', flat: 'List' }
const ways = { sum: 'Sum', count: 'Count', average: 'Average', min: 'Min', max: 'Max' }

interface FieldsPanel {
  report: PivotReport
  fields: readonly ReportField[]
  /** The report that the component has brought with it. */
  own: PivotReport
  /** After each tap: the table follows at once. */
  changed(report: PivotReport): void
  until: AbortSignal
}

/** Where each column of the rows stands in the report. One is open at a time. */
export function openFields({ report, fields, own, changed, until }: FieldsPanel): void {
  const content = document.createElement('div')
  // Holds the very object that is in the report. Whoever puts a copy in its place has to set
  // `open` to that copy, or the field folds up at the next drawing.
  let open: ReportField | undefined

  // The arrows have no text, only a label. This name is also how a button is found again after
  // drawing.
  const nameOf = (button: Element): string => button.ariaLabel ?? button.textContent.trim()
  const take = (next: PivotReport): void => {
    report = next
    changed(next)
    // The name must be read before `draw`, which may remove the focused button from the page.
    const focused = content.contains(document.activeElement) ? nameOf(document.activeElement!) : undefined
    draw()
    // A field that changes its place is drawn anew there, and the keys stay with it.
    const again = focused === undefined ? [] : [...content.querySelectorAll<HTMLElement>('.placing button')]
    again.find((button) => nameOf(button) === focused)?.focus()
  }
  // A second tap closes the field. The report stays the same, so the caller isn't told.
  const unfold = (field: ReportField): void => {
    open = open === field ? undefined : field
    draw()
  }
  const takeOut = (field: ReportField): void => {
    // A measure may be a copy with its own way of summing, while the list of what is off is drawn
    // from `fields`. The entry with the same id keeps the field unfolded there.
    open = fields.find(({ id }) => id === field.id)
    take(put(report, field, undefined))
  }
  const count = (field: ReportField, aggrFunction: SumWay): void => {
    // The same new object goes into `open` and into the report, so the field stays unfolded.
    // `saysWay` makes its heading name the way, as in "amount, count".
    open = { ...field, aggrFunction, saysWay: true }
    take(exchange(report, field, open))
  }

  const tab = (name: string, isSelected: boolean, run: () => void): TemplateResult =>
    html`<button type="button" role="tab" aria-selected=${isSelected} @click=${run}>${name}</button>`
  const arrow = (field: ReportField, step: 1 | -1): TemplateResult => {
    const name = `${field.value} ${step < 0 ? 'up' : 'down'}`
    // A field that is off goes to the values with "up" and stays where it is with "down", as
    // `move` has it.
    return html`<button type="button" class="button" aria-label=${name} @click=${() => take(move(report, field, step))}>
      ${icon(step < 0 ? arrowUp : arrowDown)}
    </button>`
  }

  const drawField = (field: ReportField, place?: Place): TemplateResult => {
    const isOpen = field === open
    const row = html`<button type="button" class="row short" aria-expanded=${isOpen} @click=${() => unfold(field)}>
      <span><strong>${field.value}</strong></span>
    </button>`
    if (!isOpen) return row
    const { aggrFunction = 'sum' } = field
    return html`<div class="placing">
      <div class="counted">${row}${arrow(field, -1)}${arrow(field, 1)}</div>
      <div class="tabs" role="tablist" aria-label=${`Where ${field.value} stands`}>
        ${places.map((one) => tab(names[one], one === place, () => take(put(report, field, one))))}
        ${tab('Off', !place, () => takeOut(field))}
      </div>
      ${
        place === 'measures'
          ? html`<div class="chips">
            ${sumWays.map(
              (way) =>
                html`<button type="button" class="chip" aria-pressed=${way === aggrFunction} @click=${() => count(field, way)}>
                  ${ways[way]}
                </button>`,
            )}
          </div>`
          : nothing
      }
    </div>`
  }

  const drawPlace = (name: string, listed: readonly ReportField[], place?: Place): TemplateResult =>
    html`<h2 class="list-head">${name}</h2>
      <div class="list">${listed.map((field) => keyed(field.id, drawField(field, place)))}</div>`

  const draw = (): void => {
    // `isAway` goes by id: a column that stands in the report twice is listed here only once both
    // are taken out.
    const off = fields.filter((field) => isAway(report, field))
    // Gives back a handler, so the type is set on the report as it is at the tap, not at the
    // drawing.
    const setType = (type: GridType) => () => take({ ...report, type })
    render(
      html`${
        report.viewType === 'grid'
          ? html`<div class="tabs" role="tablist" aria-label="Form of the table">
            ${Object.entries(types).map(([type, name]) => tab(name, type === report.type, setType(type as GridType)))}
          </div>`
          : nothing
      }
      ${places.map((place) => drawPlace(names[place], report.slice[place], place))}${drawPlace('Off', off)}`,
      content,
    )
  }
  draw()

  // Goes through `take` like any other change, so the table returns to its first form while the
  // panel stays open.
  const foot = html`<button type="button" class="button" @click=${() => take(own)}>Reset</button>`
  openOver('edge', { title: 'Fields', content, foot, style: 'fieldsOfReport', glass: 'bgGlass besideGlass', until })
}
