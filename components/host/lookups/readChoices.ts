import { holds, readExpression } from '../../../kit/texts/expression.ts'
import { readList } from '../../../kit/texts/lists.ts'
import { readObject } from '../../../kit/texts/readObject.ts'
import { codeOf } from './ChosenRows.ts'
import { getFilterdExpr } from './getFilterdExpr.ts'
import type { TreeItem, TreeLayout } from './QVTreeviewComponent.ts'
import { type LookupItem, type Row, readLookupItem, type Wanted } from './readLookupItem.ts'

export type Choice = LookupItem & { row: Row }

/** How the rows of a lookup look: a template, or one with the columns of a tree. As text it may be JSON. */
export type Layout = string | Partial<TreeLayout> | undefined

/** Only a tree has columns, too. */
export function readLayout(layout: Layout): TreeLayout & { isTree: boolean } {
  const read = typeof layout === 'string' ? (readObject(layout) ?? { template: layout }) : layout
  const { value = '', template = '' } = (read ?? {}) as Partial<TreeLayout>
  return { value, template, isTree: value !== '' && template !== '' }
}

/** The rows that a form's values leave, of a tree also those below them. A filter that can't be read throws. */
export function filterRows(rows: readonly Row[], filter: string, values: Row): readonly Row[] {
  const expression = getFilterdExpr(values, filter)
  if (!expression) return rows
  const condition = readExpression(expression)
  const leave = (all: readonly Row[]): Row[] =>
    all.filter((row) => holds(condition, row)).map((row) => (row.children ? { ...row, children: leave(row.children as Row[]) } : row))
  return leave(rows)
}

/** Of a tree its column is chosen, and the rows below a row can be chosen, too. Of the column that is `wanted` each value stands there once. */
export function readChoices(rows: readonly Row[], layout: Layout, wanted?: Wanted): Choice[] {
  const { isTree, value } = readLayout(layout)
  if (!isTree) {
    const choices = rows.map((row) => ({ ...readLookupItem(row, wanted), row }))
    const seen = new Set([''])
    return wanted ? choices.filter(({ id }) => seen.size < seen.add(codeOf(id)).size) : choices
  }
  const [column = ''] = readList(value)
  return rows.flatMap((row) => [
    { ...readLookupItem(row), id: String(row[column] ?? ''), row },
    ...readChoices((row.children as Row[] | undefined) ?? [], layout),
  ])
}

export const readTree = (rows: readonly Row[]): TreeItem[] =>
  rows.map((data) => {
    const { id: value, label: text } = readLookupItem(data)
    return { value, text, data, children: readTree(Array.isArray(data.children) ? data.children : []) }
  })
