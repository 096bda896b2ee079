/*
 * Shows nested items as one flat list of rows, each with its depth, that can be opened and ticked
 * by tap or key. Before each render the open branches are flattened into a list that both the
 * drawing and the key handler go by. Opening and ticking change private state that isn't a
 * reactive input, so they ask for an update themselves. A tick also emits `onSelect` with the
 * values of the whole tree, closed branches included.
 */
import { html, nothing, type PropertyValues, render, type TemplateResult } from 'lit'
import { customElement } from 'lit/decorators.js'
import { repeat } from 'lit/directives/repeat.js'
import chevron from 'lucide-static/icons/chevron-right.svg?raw'
import { icon } from '../../../kit/icon.ts'
import { checkMark } from '../../../kit/inputs/checkMark.ts'
import { readList } from '../../../kit/texts/lists.ts'
import { HostElement, input } from '../HostElement.ts'
import { codeOf } from './ChosenRows.ts'
import { fillLayout } from './fillLayout.ts'
import { TickedItems } from './TickedItems.ts'

export interface TreeItem {
  text: string
  /**
   * Ticks and reports don't go by this but by a column of `data`.
   */
  value: string
  children?: readonly TreeItem[]
  /** The row that it stands for. */
  data?: Readonly<Record<string, unknown>>
}

export interface TreeLayout {
  /** Columns, joined by ",". The first one is what a ticked item reports. */
  value: string
  template: string
}

const usual = {
  columns: ['emp_code'],
  template: `<div class="avatar-text-content"><span class="avatar-text">{{empname}}</span><span class="avatar-sub-text">{{designation}}</span></div>`,
}
/** Where the button stands that opens an item. */
const containers: Record<string, string> = {
  'left-expand': 'treeview-LExpand',
  'right-expand': 'treeview-RExpand',
  'multi-key-expand': 'treeview-RExpand',
}

interface Branch {
  item: TreeItem
  depth: number
}

/** Items below items, to be ticked with all that lies below them. */
@customElement('qv-treeview')
export class QVTreeviewComponent extends HostElement {
  @input(undefined, { attribute: false }) items: readonly TreeItem[] = []
  @input(undefined, { attribute: false }) layout?: TreeLayout
  @input() itemTemplate = ''
  /** Layouts by depth, for "multi-key-expand"; the last one holds for all below it. */
  @input(undefined, { attribute: false }) itemTemplates: readonly string[] = []
  @input(undefined, { attribute: false }) selectedValues: readonly string[] = []
  /** Nothing can be ticked: a tap on an item opens it. */
  @input('readOnly', { type: Boolean }) qvReadOnly = false

  #ticked = new TickedItems([], () => '', new Set())
  /**
   * Holds the item objects, not their codes: somebody who stands in two branches is opened in each
   * separately.
   */
  readonly #open = new Set<TreeItem>()
  #shown: readonly Branch[] = []
  /** Where the keys are. */
  #current?: TreeItem
  #words = new WeakMap<TreeItem, HTMLElement>()

  protected override willUpdate(changed: PropertyValues<this>): void {
    if (changed.has('items')) {
      // A new list starts over: ticks are read from `selectedValues` again, and branches that the
      // user opened are closed unless something below them is ticked.
      this.#ticked = new TickedItems(this.items, (item) => this.#valueOf(item), new Set(this.selectedValues.map(codeOf)))
      this.#open.clear()
      this.#words = new WeakMap()
      for (const item of this.items) this.#openTicked(item)
    }
    this.#shown = [...this.#branches(this.items)]
  }

  protected override render(): TemplateResult {
    const { itemTemplate } = this
    // Only own keys count, so a template called "constructor" gets the plain "treeview" too.
    const container = Object.hasOwn(containers, itemTemplate) ? containers[itemTemplate] : 'treeview'
    return html`<div class="list ${container}" role="tree" aria-multiselectable=${!this.qvReadOnly} aria-label=${this.ariaLabel ?? 'Choices'} @keydown=${this.#onKey}>
      ${repeat(
        this.#shown,
        ({ item }) => item,
        (branch) => this.#drawBranch(branch),
      )}
    </div>`
  }

  /** What is ticked stands open. */
  #openTicked(item: TreeItem): boolean {
    // Maps all children before looking at the results; `some` would stop at the first ticked child
    // and leave later branches closed.
    const holds = (item.children ?? []).map((child) => this.#openTicked(child)).includes(true)
    if (holds) this.#open.add(item)
    // A ticked item opens what lies above it, not itself. With only C ticked in A > B > C, A and B
    // open.
    return this.#ticked.has(item) || holds
  }

  /** From top to bottom, those that can be seen, or all. */
  *#branches(items: readonly TreeItem[], isWhole = false, depth = 0): Generator<Branch> {
    for (const item of items) {
      yield { item, depth }
      // Children follow their parent directly, one deeper; a closed item hides all below it unless
      // the whole tree is asked for.
      if (isWhole || this.#open.has(item)) yield* this.#branches(item.children ?? [], isWhole, depth + 1)
    }
  }

  #valueOf({ data }: TreeItem): string {
    const [column = ''] = this.layout?.value ? readList(this.layout.value) : usual.columns
    return String(data?.[column] ?? '')
  }

  #state(item: TreeItem): 'true' | 'false' | 'mixed' {
    // An unticked item is "mixed" as soon as a child is ticked or itself mixed, so one deep tick
    // shows all the way up.
    if (this.#ticked.has(item)) return 'true'
    return item.children?.some((child) => this.#state(child) !== 'false') ? 'mixed' : 'false'
  }

  #toggle(item: TreeItem): void {
    if (this.qvReadOnly) {
      if (item.children?.length) this.#turn(item)
      return
    }
    this.#ticked.toggle(item)
    this.requestUpdate()
    const values = [...this.#branches(this.items, true)].map(({ item: one }) => (this.#ticked.has(one) ? this.#valueOf(one) : ''))
    // Values without a code drop out. Of several with the same code one is reported, at the place
    // of the first.
    const byCode = new Map(values.filter(codeOf).map((value) => [codeOf(value), value]))
    this.emit('onSelect', [...byCode.values()])
  }

  #turn(item: TreeItem): void {
    // `delete` tells whether the item was open, so one call both tests and closes.
    if (!this.#open.delete(item)) this.#open.add(item)
    this.requestUpdate()
  }

  #onKey(event: KeyboardEvent): void {
    const rows = [...this.querySelectorAll<HTMLElement>('[role="treeitem"]')]
    // Rows stand in the page in the order of `#shown`, so one index serves both. A key pressed on
    // the opening button finds no row (-1) and is left to the button.
    const place = rows.indexOf(event.target as HTMLElement)
    const { item, depth } = this.#shown[place] ?? {}
    if (!item) return
    const isOpen = this.#open.has(item)
    // The nearest earlier row of smaller depth is the parent: with depths 0, 1, 2, 2, the last row
    // finds index 1. A top row gets -1, and nothing takes the focus.
    const above = this.#shown.findLastIndex((other, index) => index < place && other.depth < depth!)
    const keys: Record<string, () => void> = {
      ArrowDown: () => rows[place + 1]?.focus(),
      ArrowUp: () => rows[place - 1]?.focus(),
      // Below an open item the next row is its first child.
      ArrowRight: () => (isOpen ? rows[place + 1]?.focus() : item.children?.length && this.#turn(item)),
      ArrowLeft: () => (isOpen ? this.#turn(item) : rows[above]?.focus()),
      ' ': () => this.#toggle(item),
      Enter: () => this.#toggle(item),
    }
    if (!Object.hasOwn(keys, event.key)) return
    // Comes after the check, so that Tab and other keys keep their usual effect.
    event.preventDefault()
    keys[event.key]!()
  }

  #drawBranch({ item, depth }: Branch): TemplateResult {
    const isParent = Boolean(item.children?.length)
    const isOpen = isParent ? this.#open.has(item) : nothing
    const state = this.#state(item)
    const mark = checkMark()
    mark.classList.toggle('some', state === 'mixed')
    // Drawn anew under a finger, the row would miss its click.
    const focus = ({ currentTarget }: FocusEvent): void => {
      this.#current = item
      for (const row of this.querySelectorAll<HTMLElement>('[role="treeitem"]')) row.tabIndex = row === currentTarget ? 0 : -1
    }
    return html`<div
      class="branch"
      role="treeitem"
      aria-level=${depth + 1}
      aria-checked=${this.qvReadOnly ? nothing : state}
      aria-expanded=${isOpen}
      style="--depth: ${depth}"
      tabindex=${item === (this.#current ?? this.items[0]) ? 0 : -1}
      @focus=${focus}
    >
      <div class="row short" @click=${() => this.#toggle(item)}>${this.qvReadOnly ? nothing : mark}${this.#wordsOf(item, depth)}</div>
      ${
        isParent
          ? html`<button type="button" class="button" tabindex="-1" aria-expanded=${isOpen} aria-label="What is below" @click=${() => this.#turn(item)}>
              ${icon(chevron)}
            </button>`
          : null
      }
    </div>`
  }

  #wordsOf(item: TreeItem, depth: number): HTMLElement {
    // Kept for each item, so that an update after a tick or a turn doesn't fill its layout again.
    let words = this.#words.get(item)
    if (!words) {
      words = document.createElement('span')
      words.append(this.#drawWords(item, depth))
      this.#words.set(item, words)
    }
    return words
  }

  #drawWords({ data = {}, text, children }: TreeItem, depth: number): Node {
    const isMultilevel = this.itemTemplate === 'multi-key-expand'
    // With two templates, depth 0 takes the first, and depth 1 and all below take the second. With
    // none, the item's plain text is drawn.
    const template = isMultilevel ? (this.itemTemplates[depth] ?? this.itemTemplates.at(-1)) : (this.layout ?? usual).template
    const words = template ? fillLayout(template, data) : Object.assign(document.createElement('strong'), { textContent: text })
    if (!isMultilevel) return words
    const drawn = document.createDocumentFragment()
    const look = `multilevel-form-check ${children?.length ? '' : 'form-check-leaf'}`
    render(html`<div class=${look}><div class="display_template">${words}</div></div>`, drawn)
    return drawn
  }
}
