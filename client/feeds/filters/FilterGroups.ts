import type { Options } from '../../../wire/details/formMetadata.ts'
import type { QuickFilter } from '../../../wire/search/tagging.ts'
import { text } from '../texts.ts'
import { columnOf, type FilteredRow, say, valuesOf, writtenIn } from './columns.ts'
import type { GroupKey, ZynQuickFilterPanel } from './ZynQuickFilterPanel.ts'

/** Values that the user can choose at once. */
export interface FilterGroup {
  key: GroupKey
  title: string
  gui: QuickFilter['gui']
  options: Options
  /** Of a column. */
  filter?: QuickFilter
}

const isTyped = ({ gui }: QuickFilter): boolean => gui === 'T' || gui === 'D'

/** What there is to choose from while the screen of the filter is open. */
export class FilterGroups {
  /** The values of columns, as long as the same rows are there: each tap draws them again. */
  #written = { rows: [] as readonly FilteredRow[], columns: new Map<string, ReadonlySet<string>>() }

  constructor(private readonly panel: ZynQuickFilterPanel) {}

  /** In their order. */
  get all(): FilterGroup[] {
    const { filters, conditions, tags, rows } = this.panel
    const tagOptions = tags.map(({ id, DESCR }) => [DESCR, id] as const)
    const conditionOptions = conditions.map(({ name, title }) => [title, name] as const)
    return [
      ...(rows?.tagsOf && tags.length ? [{ key: 'tag', title: text.filterByTag, gui: 'C', options: tagOptions } as const] : []),
      ...(conditions.length
        ? [{ key: 'Filter condition', title: text.filterCondition, gui: 'C', options: conditionOptions } as const]
        : []),
      ...filters.filter(({ type }) => type === 'C').map((filter) => this.#ofColumn(filter)),
    ]
  }

  #ofColumn(filter: QuickFilter): FilterGroup {
    const key: GroupKey = `column ${filter.name}`
    const column = columnOf(this.panel, filter)
    const options = isTyped(filter) ? [] : valuesOf(this.#writtenIn(column.name), column, this.panel.chosen(key))
    return { key, title: filter.title, gui: filter.gui, options, filter }
  }

  #writtenIn(column: string): ReadonlySet<string> {
    const { all = [] } = this.panel.rows ?? {}
    if (this.#written.rows !== all) this.#written = { rows: all, columns: new Map() }
    const { columns } = this.#written
    const written = columns.get(column) ?? writtenIn(all, column)
    columns.set(column, written)
    return written
  }
}

/** All that is chosen, in words, each with the way to take it away. */
export function inForce(panel: ZynQuickFilterPanel): { title: string; takeAway: () => void }[] {
  const wordsOf = (key: GroupKey, value: string): string => {
    if (key === 'tag') return panel.tags.find(({ id }) => id === value)?.DESCR ?? value
    const filter = panel.filters.find(({ name }) => key === `column ${name}`)
    if (!filter) return value
    const column = columnOf(panel, filter)
    return `${column.label || filter.title}: ${say(column, value)}`
  }
  const others = (key: GroupKey, value: string): string[] => panel.chosen(key).filter((one) => one !== value)
  return [...panel.selection].flatMap(([key, values]) =>
    values.map((value) => ({ title: wordsOf(key, value), takeAway: () => panel.choose(key, others(key, value)) })),
  )
}
