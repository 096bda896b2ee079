type Row = Record<string, unknown>

/** What several rows have in common, and the rest of each. */
interface Group extends Row {
  children: Row[]
  collapsed: boolean
  id?: number
}

/** A sorted copy. */
export function SORT<Any extends Row>(rows: readonly Any[], key: string, kind?: string): Any[] {
  const read = (row: Row): string | number => (kind === 'number' ? Number.parseInt(String(row[key]), 10) : (row[key] as string))
  return [...rows].sort((one, other) => {
    const [a, b] = [read(one), read(other)]
    return a < b ? -1 : Number(a > b)
  })
}

/** One level: the rows that have the same value in the column of that level. A column's companions ("REGION_NAME") go with it. */
export function groupArray(rows: readonly Row[], keys: readonly string[], level: number, collapsed = false): Row[] {
  const key = keys[level]
  if (key === undefined) return [...rows]
  const isCommon = (name: string): boolean => name === key || name.includes(`${key}_`)
  const groups = new Map<string, Group>()
  for (const row of rows) {
    const fields = Object.entries(row).filter(([name]) => name !== 'collapsed')
    const value = String(row[key])
    const group = groups.get(value) ?? { ...Object.fromEntries(fields.filter(([name]) => isCommon(name))), children: [], collapsed }
    const others = fields.filter(([name]) => !isCommon(name))
    group.children.push(others.length ? { ...Object.fromEntries(others), collapsed } : {})
    group.id = level - 1
    groups.set(value, group)
  }
  const next = keys[level + 1]
  for (const group of next === undefined ? [] : groups.values()) {
    const inside = groupArray(group.children, keys, level + 1, collapsed)
    group.children = next!.includes('DATE') ? SORT(inside, next!, 'number') : inside
  }
  return [...groups.values()]
}

/** Rows as a tree, for a grid whose levels can be closed. The first key is not one of them. */
export const groupArrayMain = (rows: readonly Row[], keys: readonly string[], collapsed: boolean): Row[] =>
  groupArray(rows, keys, 1, collapsed)
