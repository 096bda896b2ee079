/*
 * Shows the sheet in which filters, conditions and tags are chosen, and passes each choice to the
 * panel at once. The panel owns the selection: controls are drawn from `panel.chosen`, a tap goes
 * to `panel.choose`, and the panel calls `draw` in return. What is kept here concerns the screen
 * alone, such as unfolded groups, the compact view and the selection at the time of opening.
 * Adding a filter or removing conditions takes over the sheet as a `#part` until it is done.
 * "Done" leaves the selection as it is, while dismissing the sheet puts the first one back.
 */
import { html, nothing } from 'lit'
import { live } from 'lit/directives/live.js'
import { repeat } from 'lit/directives/repeat.js'
import chevronDown from 'lucide-static/icons/chevron-down.svg?raw'
import ellipsis from 'lucide-static/icons/ellipsis.svg?raw'
import eraser from 'lucide-static/icons/eraser.svg?raw'
import plus from 'lucide-static/icons/plus.svg?raw'
import save from 'lucide-static/icons/save.svg?raw'
import trash from 'lucide-static/icons/trash-2.svg?raw'
import x from 'lucide-static/icons/x.svg?raw'
import { icon } from '../../../kit/icon.ts'
import { fillIn } from '../../../kit/texts/fillIn.ts'
import type { QuickFilter, TagDetail } from '../../../wire/search/tagging.ts'
import { FormSheet } from '../../core/frame/popups/FormSheet.ts'
import { PopupOptions } from '../../core/frame/popups/PopupOptions.ts'
import { ZynAlert } from '../../core/frame/popups/ZynAlert.ts'
import type { Content } from '../../core/frame/WallToWallPanel.ts'
import { session } from '../../core/session.ts'
import { LooseForm, plainField } from '../../fields/layout/LooseForm.ts'
import type { FieldId } from '../../objects/record/fieldKey.ts'
import { text } from '../texts.ts'
import { AddFilter } from './AddFilter.ts'
import { type FilterGroup, FilterGroups } from './FilterGroups.ts'
import { RemoveConditions } from './RemoveConditions.ts'
import { tagStyle } from './tagStyle.ts'
import type { ZynQuickFilterPanel } from './ZynQuickFilterPanel.ts'

/** How many values of a column are offered at first: a column of names has one for each row. */
const firstOptions = 60

/** What takes the place of the filters while it is needed. */
type Part = AddFilter | RemoveConditions

/** The screen of the smart filter. The rows follow each tap. */
export class SmartFilterHandler {
  readonly #sheet: FormSheet
  readonly #form: LooseForm
  readonly #groups: FilterGroups
  /** Goes on until the user has said that he is done. */
  readonly #before
  /**
   * Keys of the groups whose values are all shown. A group stays unfolded until the sheet is
   * closed.
   */
  readonly #whole = new Set<string>()
  #isCompact = true
  #part?: Part

  constructor(
    private readonly panel: ZynQuickFilterPanel,
    until: AbortSignal,
  ) {
    // Has to be taken before the first tap. Just the reference is kept, so the way back works as
    // long as the panel replaces its selection instead of changing it in place.
    this.#before = panel.selection
    this.#groups = new FilterGroups(panel)
    this.#sheet = new FormSheet({
      styles: 'smartFltrPnl',
      glass: 'bgGlass besideGlass',
      until,
      dismiss: () => void this.#dismiss(),
      entry: this,
    })
    // The sheet must exist by now, as its signal ends the form; and `draw` needs sheet, groups and
    // form, so it comes last.
    this.#form = new LooseForm(this.#sheet.closed, (id) => this.#typed(id))
    this.draw()
  }

  get closed(): AbortSignal {
    return this.#sheet.closed
  }

  /**
   * An arrow function because it is handed over as a click handler, where a method would lose its
   * `this`. It leaves the selection untouched.
   */
  close = (): void => this.#sheet.close()

  /** The panel calls it, too, whenever something else is chosen. */
  draw = (): void => {
    if (this.#part) this.#sheet.show(this.#part.title, this.#part.draw())
    else this.#sheet.show(text.smartFilter, this.#draw())
  }

  get hasEntry(): boolean {
    // Ticks in `RemoveConditions` don't count: they are dropped without a question.
    return this.#part instanceof AddFilter && this.#part.hasEntry
  }

  /** Back to the filters, or to the rows as they were. */
  async #dismiss(): Promise<void> {
    // With a part open, this goes one step back and the sheet stays. The user is asked just if
    // something unsaved is written there. A second dismissal then undoes the choices and closes
    // the sheet.
    if (this.#part) {
      if (!this.hasEntry || (await ZynAlert.mayDrop())) this.#open(undefined)
      return
    }
    this.panel.select(this.#before)
    this.close()
  }

  #open(part: Part | undefined): void {
    this.#part = part
    this.draw()
  }

  #draw(): Content {
    const { panel } = this
    const groups = this.#groups.all
    // Until the panel has rows, the foot says 0 of 0.
    const { found = 0, all = [] } = panel.rows ?? {}
    return html`<div class="sheet-head">
        <h2>${text.smartFilter}</h2>
        <button type="button" class="button addFltrLbl" aria-label=${text.addNewFilter} @click=${this.#add}>${icon(plus)}</button>
        <button type="button" class="button cancelButtonIcon" autofocus aria-label=${text.cancel} @click=${() => void this.#dismiss()}>${icon(x)}</button>
      </div>
      ${
        groups.length
          ? html`<div class="fields">${repeat(
              groups,
              ({ key }) => key,
              (group) => this.#drawGroup(group),
            )}</div>`
          : html`<p class="empty">${text.noFilters}</p>`
      }
      <div class="sheet-foot apart">
        <button type="button" class="button" @click=${this.panel.clear}>${text.clearAll}</button>
        <button type="button" class="button primary doneButtonIcon" @click=${this.close}>${text.done}</button>
        <span class="found" role="status">${fillIn(text.foundOf, found, all.length)}</span>
      </div>`
  }

  #drawGroup(group: FilterGroup): Content {
    const { key, title, gui } = group
    // These two take one typed value, so they get a field instead of a list of options.
    if (gui === 'T' || gui === 'D') return html`<div class="field smart">${this.#drawEntry(group)}${this.#drawMore(group)}</div>`
    return html`<fieldset class="field smart">
      <legend>${title}</legend>
      ${key === 'tag' ? this.#drawViewSwitch() : this.#drawMore(group)}
      ${this.#drawOptions(group)}
    </fieldset>`
  }

  #drawViewSwitch(): Content {
    const title = this.#isCompact ? text.fullView : text.compactView
    const turn = (): void => {
      this.#isCompact = !this.#isCompact
      this.draw()
    }
    return html`<button type="button" class="button ${this.#isCompact ? '' : 'turned'}" title=${title} aria-label=${title} @click=${turn}>
      ${icon(chevronDown)}</button>`
  }

  #drawMore(group: FilterGroup): Content {
    // The button is read while the click is being handled, because `currentTarget` is empty
    // afterwards. The popup gets it as its anchor.
    const show = ({ currentTarget }: Event): void => this.#showFilterOptions(group, currentTarget as Element)
    return html`<button type="button" class="button" aria-label=${fillIn(text.moreFor, group.title)} @click=${show}>${icon(ellipsis)}</button>`
  }

  #drawOptions({ key, gui, options }: FilterGroup): Content {
    const { tags } = this.panel
    const chosen = this.panel.chosen(key)
    // With 75 values, 60 are drawn and the last chip offers the other 15. `all` is still taken
    // from the full list, so "All" of the tags also covers those not drawn.
    const shown = this.#whole.has(key) ? options : options.slice(0, firstOptions)
    const rest = options.length - shown.length
    const all = options.map(([, value]) => value)
    const isOn = (value: string): boolean => chosen.includes(value)
    // Attributes set to `nothing` are left off, so chips that aren't tags carry none of the tag's
    // details.
    const draw = (title: string, isChosen: boolean, change: () => void, tag?: TagDetail): Content =>
      html`<label class="chip ${tag ? tagStyle(tag) : ''}"><input id=${tag ? `tagOpt-${tag.id}-${tag.COLOR}` : nothing}
        tagId=${tag?.id ?? nothing} tagDescr=${tag?.DESCR ?? nothing} colorDescr=${tag?.COLOR ?? nothing} isSelected=${tag ? isChosen : nothing}
        type=${gui === 'R' ? 'radio' : 'checkbox'} name=${key} .checked=${live(isChosen)} @change=${change}>${title}</label>`
    const change = (value: string): void => {
      // A radio button starts from nothing and so replaces the choice. A check box builds on what
      // is chosen: with A and B on, a tap on C gives A, B, C, and a tap on B gives A.
      const others = gui === 'R' ? [] : chosen
      this.#choose(key, isOn(value) ? others.filter((one) => one !== value) : [...others, value])
    }
    // A column without a filter shows rows that come later, too. "All" of the tags leaves the rows that have any tag.
    const areAllOn = key === 'tag' ? all.every(isOn) : !chosen.length
    // All conditions must hold at once: together they would leave few rows, and not all.
    const hasAll = gui === 'C' && options.length > 1 && key !== 'Filter condition'
    // A tap on "All" of the tags chooses every tag, or none if all were on. In a column it always
    // empties the choice, which is what "All" means there.
    return html`<div class="choices ${key === 'tag' && this.#isCompact ? 'compact' : ''}">
      ${hasAll ? draw(text.all, areAllOn, () => this.#choose(key, key === 'tag' && !areAllOn ? all : [])) : null}
      ${repeat(
        shown,
        ([, value]) => value,
        ([title, value]) => draw(title, isOn(value), () => change(value), key === 'tag' ? tags.find(({ id }) => id === value) : undefined),
      )}
      ${
        rest
          ? html`<button type="button" class="chip" @click=${() => {
              this.#whole.add(key)
              this.draw()
            }}>${fillIn(text.moreValues, rest)}</button>`
          : null
      }
    </div>`
  }

  /** Rows follow each letter of a text, and its field a choice that was cleared. */
  #drawEntry({ key, gui, filter }: FilterGroup): Content {
    // The index of the filter is written into the id so that `#typed` can find it again:
    // `Detail1.2.city` leads back to `filters[2]`. Removing a filter shifts the indexes, which is
    // why the id is worked out at each drawing.
    const id: FieldId = `Detail1.${this.panel.filters.indexOf(filter!)}.${filter!.column}`
    const [value = ''] = this.panel.chosen(key)
    const element = this.#form.draw(plainField(id, filter!.title, { type: gui === 'D' ? 'java.util.Date' : '' }), value)
    // The form keeps a value of its own. Without this step a field would go on showing its text
    // after "Clear" had emptied the choice in the panel.
    if (this.#form.value(id) !== value) this.#form.set(id, value)
    // A date is not followed letter by letter, since half a date is no value yet; it arrives
    // through the callback given to the form in the constructor.
    element.oninput = gui === 'T' ? () => this.#typed(id) : null
    return element
  }

  #typed(id: FieldId): void {
    const filter = this.panel.filters[Number(id.split('.')[1])]
    const value = this.#form.value(id)
    // An emptied field gives an empty list, not a list with an empty text, so the filter is off
    // instead of looking for rows without a value. An index that no longer leads to a filter is
    // passed over.
    if (filter) this.#choose(`column ${filter.name}`, value ? [value] : [])
  }

  #choose = (key: FilterGroup['key'], values: readonly string[]): void => this.panel.choose(key, values)

  /**
   * The new part lives on the sheet's signal, not on one of its own, so closing the sheet ends its
   * form, too.
   */
  readonly #add = (): void =>
    this.#open(new AddFilter(this.panel, { redraw: this.draw, until: this.closed, done: () => this.#open(undefined) }))

  #showFilterOptions({ key, filter, title }: FilterGroup, button: Element): void {
    // Values can be saved for filters that are on by default, and just where the page was called
    // from a browser. Conditions have no `filter` in their group and so never get this option.
    const canSave = session.page.callerInterface === 'BROWSER' && filter?.isDefault
    const options = [
      { text: text.remove, icon: icon(trash), style: 'bad', run: () => this.#remove(filter) },
      { text: text.clear, icon: icon(eraser), run: () => this.#choose(key, []) },
      ...(canSave ? [{ text: text.saveValues, icon: icon(save), run: () => this.panel.updateQuickFilterOptions(filter) }] : []),
    ]
    new PopupOptions(title, options).show(this.closed, button)
  }

  async #remove(filter?: QuickFilter): Promise<void> {
    // Without a filter the call comes from the group of conditions, as tags have the view switch
    // in place of this menu. Which conditions are to go is then asked on a screen of its own, with
    // its own confirmation.
    if (!filter) return this.#open(new RemoveConditions(this.panel, { redraw: this.draw, done: () => this.#open(undefined) }))
    if (!(await ZynAlert.confirmLoss(text.removeFilter, text.remove, text.keep))) return
    await this.panel.quickFilterRemove([filter])
  }
}
