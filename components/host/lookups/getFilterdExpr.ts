import { fillFields } from '../../../kit/texts/fillFields.ts'

/** A field of a form may have several values. Nobody knows what lies between the two ends of a range. */
const textsOf = (value: unknown): string[] =>
  [value].flat().flatMap((one) => (one instanceof Object || !String(one ?? '').trim() ? [] : [String(one)]))

/**
 * A filter ("SITE_CODE==:SITE_CODE:") with the values of a form ("value.SITE_CODE== 'S01'"), whose keys may begin with the number of its
 * part ("1.SITE_CODE"). A term without its value doesn't count, and of several values each will do, or none ("!="); empty where no term
 * is left. One that can't be read throws.
 */
export function getFilterdExpr(values: Readonly<Record<string, unknown>>, expression: string): string {
  const known = new Map<string, readonly string[]>()
  for (const [key, value] of Object.entries(values)) {
    const column = key.replace(/^\d[^.]*\./, '').toUpperCase()
    const texts = textsOf(value)
    if (texts.length && !known.has(column)) known.set(column, texts)
  }
  const terms = expression.split('&&').map((term) => {
    const columns = new Set<string>()
    let filled = [fillFields(term.trim(), (column) => void columns.add(column))]
    for (const column of columns) {
      const texts = known.get(column.toUpperCase()) ?? []
      filled = filled.flatMap((one) => texts.map((text) => fillFields(one, (other) => (other === column ? text : undefined))))
    }
    return filled.length > 1 ? `(${filled.join(term.includes('!=') ? ' && ' : ' || ')})` : filled[0]
  })
  return terms.filter(Boolean).join(' && ')
}
