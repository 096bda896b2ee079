type Row = Readonly<Record<string, unknown>>

/** "4 RETAILERS, 1 MISSED": how many rows have each of the words in a column. */
export function summaryCount(list: readonly Row[], keys: readonly string[], field: string): string {
  return keys
    .flatMap((key) => {
      const count = list.filter(
        ({ [field]: value }) => String(value ?? '') === key || (typeof value === 'number' && value === Number(key)),
      ).length
      return count ? `${count} ${key}${count > 1 && key !== 'MISSED' ? 'S' : ''}` : []
    })
    .join(', ')
}
