import { fillFields } from '../../../kit/texts/fillFields.ts'

/**
 * A filter ("SITE_CODE==:SITE_CODE:") with the values of a form ("value.SITE_CODE== 'S01'"), whose keys may begin with the number of its
 * part ("1.SITE_CODE"). A term without its value doesn't count; empty where none is left. One that can't be read throws.
 */
export function getFilterdExpr(values: Readonly<Record<string, unknown>>, expression: string): string {
  const known = new Map<string, string>()
  for (const [key, value] of Object.entries(values)) {
    const column = key.replace(/^\d[^.]*\./, '').toUpperCase()
    const text = String(value ?? '')
    if (text.trim() && !known.has(column)) known.set(column, text)
  }
  const terms = expression.split('&&').map((term) => {
    let isKnown = true
    const filled = fillFields(term.trim(), (column) => {
      const value = known.get(column.toUpperCase())
      isKnown &&= value !== undefined
      return value
    })
    return isKnown ? filled : ''
  })
  return terms.filter(Boolean).join(' && ')
}
