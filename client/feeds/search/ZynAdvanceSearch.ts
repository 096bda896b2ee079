/*
 * Shows a sheet over the list in which its user sets a period, criteria and filters, and hands the
 * result to the opener as one Scope. Entries live in a loose form under field ids, the ticked
 * filters and their answers in the filter rows, and the period beside them; each change draws the
 * whole sheet again from these. While a filter is being written, its editor is drawn instead, and
 * the rest waits untouched. A search collects the three parts, checks them and closes the sheet
 * only if the opener takes them; dismissing it reports back without a new scope.
 */
import { html } from 'lit'
import chevronDown from 'lucide-static/icons/chevron-down.svg?raw'
import plus from 'lucide-static/icons/plus.svg?raw'
import trash from 'lucide-static/icons/trash-2.svg?raw'
import x from 'lucide-static/icons/x.svg?raw'
import { icon } from '../../../kit/icon.ts'
import { writeDate } from '../../../kit/texts/dates.ts'
import { filterKey } from '../../../rules/conditions.ts'
import type { Range } from '../../../rules/periods.ts'
import { Refusal } from '../../../rules/Refusal.ts'
import { criteriaArguments, periodArguments, type Scope, writeScope } from '../../../rules/Scope.ts'
import { writeCriteriaXml } from '../../../wire/search/criteriaXml.ts'
import type { ObjectSearch, SavedFilter, SearchArgument } from '../../../wire/search/objectSearch.ts'
import { FormSheet } from '../../core/frame/popups/FormSheet.ts'
import { ZynAlert } from '../../core/frame/popups/ZynAlert.ts'
import type { Content } from '../../core/frame/WallToWallPanel.ts'
import { text as frame } from '../../core/texts.ts'
import type { Descriptor } from '../../fields/Descriptor.ts'
import type { Columns } from '../../fields/describeFields.ts'
import { LooseForm, plainField } from '../../fields/layout/LooseForm.ts'
import { shortDate } from '../../fields/values/dateText.ts'
import type { ObjDetails } from '../../objects/details/ObjDetails.ts'
import type { FieldId } from '../../objects/record/fieldKey.ts'
import { newEditorId } from '../../objects/record/newEditorId.ts'
import { text } from '../texts.ts'
import { addFrmlArg } from './addFrmlArg.ts'
import { FilterEditor } from './FilterEditor.ts'
import { FilterRows } from './FilterRows.ts'
import { inWords } from './inWords.ts'
import type { SavedFilters } from './SavedFilters.ts'
import { anyNumber } from './valueField.ts'

interface Manner {
  details: ObjDetails
  search: ObjectSearch
  columns: Columns
  /**
   * Shared with the opener, so a filter that is held, saved or removed here is changed for the
   * list as well, even if no search follows.
   */
  filters: SavedFilters
  /** What is set by now. */
  scope: Scope
  /** What its user has set takes the place. False: it could not, and he knows why. */
  done(scope: Scope): boolean
  /** A filter has another name now, also for the rows that are asked for with it. */
  renamed(before: SavedFilter, now: SavedFilter): void
  /** He goes back to the list; filters that it is asked for may be gone or changed. */
  closed(): void
  /**
   * Aborted when the page is left; the sheet is given it, too.
   */
  until: AbortSignal
}

/**
 * The form knows an argument by this id, a Scope by its bare name: "customer" is
 * "Detail1.1.customer" in the form. Every passage between the two has to go through here.
 */
const fieldOf = (name: string): FieldId => `Detail1.1.${name}`

/** What a list is asked for beside words: a period, criteria, and the filters that its user keeps. */
export class ZynAdvanceSearch {
  readonly #sheet: FormSheet
  readonly #form: LooseForm
  readonly #rows: FilterRows
  /**
   * Kept apart from the form, as only its dates are fields there. The code says how long the
   * period is, the text which one it is.
   */
  #period: Scope['period']
  /** The filter that is being written takes the place of everything else. */
  #editor?: FilterEditor

  /**
   * The order matters: the form needs the signal of the sheet, the rows need the form, and the
   * first drawing needs all of them and the period.
   */
  constructor(private readonly manner: Manner) {
    const { details, search, columns, scope, until } = manner
    this.#sheet = new FormSheet({ styles: 'scope', until, dismiss: () => void this.#dismiss(), entry: this })
    const writeEntry = (except: string): string => this.#getSearchCriteriaXml(except)
    const record = { object: details.name, editorId: newEditorId(), keys: '', mode: 'A', writeEntry } as const
    this.#form = new LooseForm(this.#sheet.closed, (id) => this.#changed(id), record)
    this.#rows = new FilterRows(search, this.#form, columns, scope.filters)
    this.#period = scope.period
    this.#draw()
  }

  /** Asks for what is missing, as whoever opens it has just been told. */
  showMissing(): void {
    const fault = this.#form.findFault(this.#fields)
    if (fault) this.#form.focus(fault.id)
  }

  /**
   * What is checked for faults: all arguments, dates included, and the fields that the filter rows
   * have at this moment. It is put together anew at each call, since ticking changes those rows.
   */
  get #fields(): readonly Descriptor[] {
    return [...this.manner.search.args.map(this.#toField), ...this.#rows.fields]
  }

  /**
   * A date gets no lookup; any other argument gets the one that the object's details have under
   * its name.
   */
  #toField = ({ name, title, type, mandatory }: SearchArgument): Descriptor => {
    const isDate = type === 'date'
    const lookup = isDate ? undefined : this.manner.details.getPophelpDescriptor(name)
    return plainField(fieldOf(name), title, { required: mandatory, type: isDate ? 'java.util.Date' : type, lookup, ...anyNumber })
  }

  /**
   * An arrow function, as it is handed to the rows and the editor as a callback.
   */
  #draw = (): void => {
    if (this.#editor) this.#sheet.show(this.#editor.title, this.#editor.getAddFilterOptionPanel())
    else this.#sheet.show(text.scope, this.#drawScope())
  }

  #drawScope(): Content {
    const { search } = this.manner
    return html`<div class="sheet-head">
        <h2>${text.scope}</h2>
        <button type="button" class="button closePopup" autofocus aria-label=${frame.close} @click=${() => void this.#dismiss()}>${icon(x)}</button>
      </div>
      ${search.args.length ? html`<div class="fields">${this.#drawPeriod()}${criteriaArguments(search).map(this.#drawArgument)}</div>` : null}
      ${search.fields.length || this.manner.filters.all.length ? this.#addCustomSearchDisclrVertPnl() : null}
      <div class="sheet-foot">
        <button type="button" class="button primary filterSearchBtn" @click=${() => void this.#search()}>${text.search}</button>
      </div>`
  }

  /**
   * The value handed over is that of the scope at the opening, at each drawing. What was entered
   * since is read from the form, never from here.
   */
  #drawArgument = (argument: SearchArgument): Content => this.#form.draw(this.#toField(argument), this.manner.scope.values[argument.name])

  #drawPeriod(): Content {
    const ends = periodArguments(this.manner.search)
    if (!ends.length) return null
    // Drawn before the dates are read below: the form gets the values of the opening scope only by
    // drawing their fields.
    const fields = ends.map(this.#drawArgument)
    // Sets the period and its dates together, the first day in the first argument and the last in
    // the second. A list with a single date takes just the first day.
    const choose = (period: Scope['period'], range: Range): void => {
      this.#period = period
      for (const [index, { name }] of ends.entries()) this.#form.set(fieldOf(name), writeDate(range[index]!, shortDate().pattern))
      this.#draw()
    }
    const dates = ends.map(({ name }) => this.#form.value(fieldOf(name)))
    return html`${addFrmlArg(this.manner.search, { period: this.#period, dates, choose })}${fields}`
  }

  /** The filters that the user keeps, under a caption that closes them. */
  #addCustomSearchDisclrVertPnl(): Content {
    const { all } = this.manner.filters
    return html`<details open>
      <summary class="list-head homePgFilterCstmCondLbl">${text.customConditions}${icon(chevronDown)}</summary>
      <div class="list">${this.#rows.draw(all, (filter) => this.#edit(filter), this.#draw)}</div>
      ${this.#setAddRemoveBtns()}
    </details>`
  }

  #setAddRemoveBtns(): Content {
    const { ticked } = this.#rows
    return html`<div class="besides">
      <button type="button" class="button" @click=${() => this.#edit()}>${icon(plus)} ${text.add}</button>
      ${
        ticked.length
          ? html`<button type="button" class="button bad" @click=${() => void this.#removeSelctdFltrConditns(ticked)}>${icon(trash)} ${text.removeSelected}</button>`
          : null
      }
    </div>`
  }

  /**
   * Only the text of the period goes, its code stays: { code: 'M', text: '202701' } becomes {
   * code: 'M', text: '' }, so that the user can still step on by months from the dates he entered.
   */
  #changed(id: FieldId): void {
    // Dates that were changed one by one are no longer those of the period.
    if (periodArguments(this.manner.search).some(({ name }) => fieldOf(name) === id)) this.#period = { ...this.#period, text: '' }
    this.#rows.entered(id)
    this.#draw()
  }

  /**
   * The criteria as they stand in the form, for whoever needs them before a search. The argument
   * called `except` is sent empty; it is compared with the bare name, not with the field id. The
   * dates of the period are not among them.
   */
  #getSearchCriteriaXml(except: string): string {
    const { details, search } = this.manner
    const values = criteriaArguments(search).map(({ name }) => [name, name === except ? '' : this.#form.value(fieldOf(name))])
    return writeCriteriaXml(details.name, Object.fromEntries(values))
  }

  /**
   * Opens the editor, for a new filter if none is given. The form and the rows stay as they are
   * behind it.
   */
  #edit(filter?: SavedFilter): void {
    const { filters, search, columns } = this.manner
    const isSame = (one: SavedFilter | undefined, name: string): boolean => one !== undefined && filterKey(one.name) === filterKey(name)
    this.#editor = new FilterEditor(
      {
        search,
        columns,
        filter,
        redraw: this.#draw,
        cancel: this.#back,
        until: this.#sheet.closed,
        // Names are compared by their key, so a change of capitals alone is no new name. A filter
        // may keep its own name, but not take that of another.
        refuseName: (name) => (!isSame(filter, name) && filters.all.some((one) => isSame(one, name)) ? text.filterExists : ''),
        // If saving fails, the editor stays open with what was entered, and neither the rows nor
        // the opener hear of a change.
        done: async (changed, isPermanent) => {
          if (!isPermanent) filters.hold(changed, filter)
          else if (!(await filters.saveFltrNameAndExpInDB(changed, filter))) return
          // Read before the old filter is unticked below, or the answer would be lost. A new
          // filter is in use at once; a changed one only if it was before.
          const isInUse = !filter || this.#rows.isTicked(filter)
          if (filter) {
            this.manner.renamed(filter, changed)
            // The server may still have it, and both together would find less.
            this.#rows.tick(filter, false)
          }
          // After the unticking, not before: with an unchanged name both calls may mean the same
          // row, and the tick has to win.
          this.#rows.tick(changed, isInUse)
          this.#back()
        },
        // If the user keeps the filter after all, or removing it fails, the editor stays open.
        remove: async (gone) => {
          if (await this.#removeSelctdFltrConditns([gone])) this.#back()
        },
      },
      filter !== undefined && filters.isKept(filter),
    )
    this.#draw()
  }

  #back = (): void => {
    this.#editor = undefined
    this.#draw()
  }

  /** False: they are still there. */
  async #removeSelctdFltrConditns(gone: readonly SavedFilter[]): Promise<boolean> {
    const question = [text.removeFilters, ...gone.map(({ name }) => name)].join('\n')
    // Nothing is removed until the user has agreed; a refusal by him and a failure to remove both
    // end here.
    if (!(await ZynAlert.confirmLoss(question, text.remove, text.keep)) || !(await this.manner.filters.remove(gone))) return false
    // A filter that is gone must not stay among the answers that the next search collects.
    for (const filter of gone) this.#rows.tick(filter, false)
    this.#draw()
    return true
  }

  /**
   * Two checks, either of which stops the search: the form finds a fault in a single field,
   * writeScope refuses the scope as a whole. With a fault alone, no message comes from here and
   * the field just gets the focus.
   */
  async #search(): Promise<void> {
    const { search, filters, done } = this.manner
    const fault = this.#form.findFault(this.#fields)
    const values = Object.fromEntries(search.args.map(({ name }) => [name, this.#form.value(fieldOf(name))]))
    const scope: Scope = { period: this.#period, values, filters: this.#rows.answers }
    const found = writeScope(search, filters.all, scope, shortDate().pattern)
    if (found instanceof Refusal) await ZynAlert.showAlert(inWords(found))
    // Only after the message has been closed, so that the focus does not go to a field beneath it.
    if (fault) this.#form.focus(fault.id)
    if (fault || found instanceof Refusal) return
    // If the opener declines, as it does without a network, the sheet stays open with all entries.
    // The `closed` callback is not called on this way, since `done` has already asked for the
    // rows.
    if (done(scope)) this.#sheet.close()
  }

  /**
   * Only a filter being written counts as an entry that could be lost; the scope itself is dropped
   * without a question.
   */
  get hasEntry(): boolean {
    return this.#editor?.hasEntry ?? false
  }

  /**
   * Goes back one level at a time: from the editor to the scope, asking first if something was
   * entered, and from the scope to the list.
   */
  async #dismiss(): Promise<void> {
    if (this.#editor) {
      if (!this.hasEntry || (await ZynAlert.mayDrop())) this.#back()
    } else {
      this.#sheet.close()
      this.manner.closed()
    }
  }
}
