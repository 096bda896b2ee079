/*
 * Draws the filters of a report, and gives what is entered in them as values by field name. What
 * is picked from lists is kept in `#chosen`, what is typed stays in the form; `take` checks the
 * typed fields and then joins both. A change to a picked value goes through `keep`, which stores
 * it and has the page redrawn. The report itself isn't changed here: its values are only what the
 * fields begin with.
 */
import { html } from 'lit'
import chevronDown from 'lucide-static/icons/chevron-down.svg?raw'
import search from 'lucide-static/icons/search.svg?raw'
import { icon } from '../../../kit/icon.ts'
import { drawChip } from '../../../kit/inputs/drawChip.ts'
import { filterValues } from '../../../wire/figures/filterValues.ts'
import { isFromList, type ReportFilter, takesSeveral } from '../../../wire/figures/reportMetadata.ts'
import type { LookupRow } from '../../../wire/lookups/lookup.ts'
import { describePopup } from '../../../wire/lookups/PophelpDescriptor.ts'
import { ZynAlert } from '../../core/frame/popups/ZynAlert.ts'
import type { Content } from '../../core/frame/WallToWallPanel.ts'
import { ask } from '../../core/requests/ask.ts'
import { session } from '../../core/session.ts'
import { LooseForm, plainField } from '../../fields/layout/LooseForm.ts'
import { valueColumn } from '../../objects/lookup/lookupColumns.ts'
import { openPopHelp } from '../../objects/lookup/openPopHelp.ts'
import type { FieldId } from '../../objects/record/fieldKey.ts'
import { type Chosen, codesOf, plainValue, type ReportValue, type ReportValues } from '../figures/ReportValues.ts'
import type { ZynDashBoardPage } from '../figures/ZynDashBoardPage.ts'
import { text } from '../texts.ts'
import { formatPeriod, inWords } from './formatPeriod.ts'

/** The fields by which a report is narrowed. What is entered there counts only once it is taken over. */
export class ZynDBRMobFilterCreator {
  readonly #form: LooseForm
  /**
   * By field name, for filters with a list only. A change puts a new array here and leaves the old
   * one as it was, since the first ones come from the report.
   */
  readonly #chosen = new Map<string, ReportValue>()

  constructor(
    readonly report: ZynDashBoardPage,
    private readonly redraw: () => void,
    private readonly until: AbortSignal,
  ) {
    this.#form = new LooseForm(until, () => {})
    // Done once, with the metadata that the report has by now. A filter without an entry here is
    // drawn and taken as one with nothing chosen.
    for (const filter of this.#filters) if (isFromList(filter.type)) this.#chosen.set(filter.fieldName, report.value(filter.fieldName))
  }

  /**
   * Without metadata there are no filters: `take` then gives an empty object, not undefined, which
   * is kept for a fault.
   */
  get #filters(): readonly ReportFilter[] {
    return this.report.metadata?.filters ?? []
  }

  draw = (): Content => html`<div class="fields fltrPopHrPnl">${this.#filters.map((filter) => this.#drawFilter(filter))}</div>`

  /** What its user wants now; nothing where a field has something wrong in it. */
  take(): ReportValues | undefined {
    const typed = this.#filters.filter(({ type }) => !isFromList(type))
    // `#toField` can be handed over like this because it is an arrow function, which keeps its
    // `this`.
    const fault = this.#form.findFault(typed.map(this.#toField))
    if (fault) this.#form.focus(fault.id)
    if (fault) return undefined
    // Typed text gets its words here; what was picked from a list got them in `openFilterLookup`.
    const taken = (filter: ReportFilter): ReportValue =>
      isFromList(filter.type)
        ? (this.#chosen.get(filter.fieldName) ?? [])
        : inWords(filter, plainValue(this.#form.value(this.#idOf(filter))))
    return Object.fromEntries(this.#filters.map((filter) => [filter.fieldName, taken(filter)]))
  }

  /** By its place: a filter may be called "Sales person", which is the name of no field. */
  #idOf = (filter: ReportFilter): FieldId => `Detail1.${this.#filters.indexOf(filter)}.filter`
  /**
   * Drawing, checking and reading must use the same id: the third filter has `Detail1.2.filter`.
   * `indexOf` looks for the very same object, so a copy of a filter would get -1.
   */
  #toField = (filter: ReportFilter) => plainField(this.#idOf(filter), filter.label, { type: filter.type === '4' ? 'java.util.Date' : '' })

  #drawFilter(filter: ReportFilter): Content {
    const { fieldName, label, type } = filter
    if (!isFromList(type))
      return this.#form.draw(
        this.#toField(filter),
        codesOf(this.report.value(fieldName)),
        type === '4' ? 'outrFltrTextVrPnl half' : 'outrFltrTextVrPnl',
      )
    const chosen = this.#chosen.get(fieldName) ?? []
    // `chosen` is what this drawing shows. The redraw makes new chips and handlers, which then
    // know the new values.
    const keep = (values: ReportValue): void => {
      this.#chosen.set(fieldName, values)
      this.redraw()
    }
    const chips = chosen.map((one) =>
      drawChip({
        words: one.words,
        takeOut: text.takeOut,
        remove: (event) => {
          // The chip stands inside the field, whose click opens the lookup: without this, taking
          // out a value would open it as well.
          event.stopPropagation()
          // Compared as objects, not by code: of two entries with the same code, only the one
          // taken out goes.
          keep(chosen.filter((other) => other !== one))
        },
      }),
    )
    const id = `choose-${fieldName}`
    // Set on the whole field. The button in it needs no handler of its own, since its click rises
    // to here.
    const open = (): Promise<void> => this.openFilterLookup(filter, chosen, keep)
    return html`<div class="field outrPopVrPnl ${type === '2' ? 'half' : ''}" @click=${open}>
      <div class="multiInput"><div class="token-input-list" role="list">${chips}</div></div>
      <label class="filterHeaderLabel" for=${id}>${label}</label>
      <button type="button" id=${id} class="button pophelpImg icon-pophelp" fieldname=${fieldName} fieldvalue=${codesOf(chosen)} aria-label="${text.choose} ${label}">${icon(type === '2' ? chevronDown : search)}</button>
    </div>`
  }

  async openFilterLookup(filter: ReportFilter, chosen: ReportValue, keep: (values: ReportValue) => void): Promise<void> {
    const rows = await this.#valuesFor(filter)
    // Either there are no rows to show, or the page has ended while they were fetched.
    if (!rows || this.until.aborted) return
    const descriptor = describePopup({ MSG_TITLE: filter.label, MULTI_OPT: takesSeveral(filter.type) ? '1' : '', DEFAULT_COL: '1' })
    const lookup = { object: '', form: 1, field: filter.fieldName, editorId: '', entry: '', descriptor, rows }
    const current = chosen.map(({ code }) => code)
    const choice = await openPopHelp(lookup, { title: filter.label, current, until: this.until })
    const read = (row: LookupRow): Chosen => chosenRow(row, valueColumn(lookup, row))
    // With no choice made, the old values stay. An empty choice is a choice, too, and clears the
    // filter.
    if (choice) keep(inWords(filter, choice.chosen.map(read)))
  }

  /** Nothing: they can't be had, and the user knows why. */
  async #valuesFor({ type, values, fieldName, moduleName }: ReportFilter): Promise<readonly LookupRow[] | undefined> {
    // These types bring their values in the metadata, so the server isn't asked. In a filter named
    // "PERIOD", "202701" reads "2027 - Jan".
    if (type === '2' || type === '6')
      return values.map(({ code, description }) => ({ code, description: formatPeriod(fieldName, description) }))
    const keep = session.user.userID + fieldName + moduleName
    const answer = await ask(filterValues, { field: fieldName, object: moduleName }, { keep, fresh: true })
    if (answer.kind === 'reply') return answer.reply
    // Where an answer has no message, nothing is said here. The lookup stays closed in both cases.
    if ('message' in answer) await ZynAlert.showAlert(answer.message)
    return undefined
  }
}

/** One column has the code, the next one says what it means. */
function chosenRow(row: LookupRow, column: string): Chosen {
  // With the column "ID", the row { ID: "N", NAME: "North" } gives the code "N" and the words
  // "North".
  const { [column]: code = '', ...others } = row
  // The first of the other columns counts. A row with nothing but its code has that as its words.
  const [words = code] = Object.values(others)
  return { code, words }
}
