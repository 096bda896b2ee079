/** What stands between "&" and "|"; within quotes they are text. */
const terms = /(?:'(?:[^'\\]|\\.)*'|"(?:[^"\\]|\\.)*"|[^&|'"])+/gs
const comparison = /[=!><]=|[><]/
/** The column on the left of a term, without the functions around it. */
const column = /(?<![\w.$])(?!value\.)[\p{L}_$][\p{L}\w$.]*(?![\p{L}\w$.]|\s*\()/u
/** A text, which stays as it is, or a field of the form (":REGION:"). */
const operand = /('(?:[^'\\]|\\.)*'|"(?:[^"\\]|\\.)*")|\s*:([^:]*):/gs

const quote = (value: string): string => ` '${value.replace(/['\\]/g, '\\$&')}'`

/**
 * Puts values in place of the fields on the right of each term of a filter, as texts: `REGION==:REGION:` becomes
 * `value.REGION== 'N'`. A field without one stays.
 */
export function fillFields(expression: string, fill: (field: string) => string | undefined): string {
  return expression.replace(terms, (term) => {
    if (!term.trim()) return term
    const [sign] = comparison.exec(term) ?? []
    if (!sign) throw new Error(`"${term}" compares nothing.`)
    const at = term.indexOf(sign)
    const right = term.slice(at + sign.length).replace(operand, (whole, text: string | undefined, field: string) => {
      const value = text === undefined ? fill(field.trim()) : undefined
      return value === undefined ? whole : quote(value)
    })
    return term.slice(0, at).replace(column, 'value.$&') + sign + right
  })
}
