import { columnValue } from './columnOf.ts'

const comparisons = ['==', '!=', '>=', '<=', '>', '<'] as const
type Comparison = (typeof comparisons)[number]
type Value = string | number
/** What an expression may call, by its name in small letters. */
export type Functions = Readonly<Record<string, (value: Value) => Value>>

/** A condition on a row, as it was read. */
export type Expression =
  | { kind: 'value'; value: Value }
  | { kind: 'column'; name: string }
  | { kind: 'call'; run: Functions[string]; with: Expression }
  | { kind: 'comparison'; sign: Comparison; left: Expression; right: Expression }
  | { kind: 'all' | 'any'; of: Expression[] }
  | { kind: 'not'; of: Expression }

/** A quoted text with its quote, a number, a name or a sign. */
const token = /\s*('(?:[^'\\]|\\.)*'|"(?:[^"\\]|\\.)*"|-?\d+(?:\.\d+)?(?![\w.])|[\p{L}_$][\p{L}\w$.]*|&&|\|\||[=!<>]=|[<>!()])\s*/suy

function split(text: string): string[] {
  const tokens: string[] = []
  token.lastIndex = 0
  while (token.lastIndex < text.length) {
    const at = token.lastIndex
    const found = token.exec(text)?.[1]
    if (!found) throw new Error(`"${text}" can't be read from "${text.slice(at)}" on.`)
    tokens.push(found)
  }
  return tokens
}

/** Reads a filter such as `value.region == 'N' && qty >= 5`: text -> tree. It is never run as code, and calls nothing but `functions`. */
export function readExpression(text: string, functions: Functions = {}): Expression {
  const tokens = split(text)
  const take = <Sign extends string>(...signs: Sign[]): Sign | undefined => {
    const found = signs.find((sign) => sign === tokens[0])
    if (found) tokens.shift()
    return found
  }
  const chain = (kind: 'all' | 'any', sign: string, part: () => Expression): Expression => {
    const of = [part()]
    while (take(sign)) of.push(part())
    return of.length > 1 ? { kind, of } : of[0]!
  }
  const any = (): Expression => chain('any', '||', all)
  const all = (): Expression => chain('all', '&&', comparison)
  const comparison = (): Expression => {
    const left = operand()
    const sign = take(...comparisons)
    return sign ? { kind: 'comparison', sign, left, right: operand() } : left
  }
  const inside = (): Expression => {
    const whole = any()
    if (!take(')')) throw new Error(`"${text}" lacks a ")".`)
    return whole
  }
  const operand = (): Expression => {
    if (take('!')) return { kind: 'not', of: operand() }
    if (take('(')) return inside()
    const one = tokens.shift() ?? ''
    const name = one.toLowerCase()
    if (Object.hasOwn(functions, name) && take('(')) return { kind: 'call', run: functions[name]!, with: inside() }
    if (/^['"]/.test(one)) return { kind: 'value', value: one.slice(1, -1).replace(/\\(.)/gs, '$1') }
    if (/^-?\d/.test(one)) return { kind: 'value', value: Number(one) }
    if (/^[^&|=<>!()]/.test(one)) return { kind: 'column', name: one.replace(/^value\./, '') }
    throw new Error(`"${text}" lacks a value before "${one}".`)
  }
  const whole = any()
  if (tokens.length) throw new Error(`"${text}" goes on after its end: "${tokens.join(' ')}".`)
  return whole
}

/** Whether a row meets the condition. */
export function holds(expression: Expression, row: Record<string, unknown>): boolean {
  switch (expression.kind) {
    case 'all':
      return expression.of.every((one) => holds(one, row))
    case 'any':
      return expression.of.some((one) => holds(one, row))
    case 'not':
      return !holds(expression.of, row)
    case 'comparison':
      return compare(expression.sign, evaluate(expression.left, row), evaluate(expression.right, row))
    default:
      return !['', 0, 'false'].includes(evaluate(expression, row))
  }
}

function evaluate(expression: Expression, row: Record<string, unknown>): Value {
  if (expression.kind === 'value') return expression.value
  if (expression.kind === 'call') return expression.run(evaluate(expression.with, row))
  if (expression.kind !== 'column') return String(holds(expression, row))
  const value = columnValue(row, expression.name) ?? ''
  return typeof value === 'number' ? value : String(value)
}

const isNumber = (value: Value): boolean => /^-?\d+(\.\d+)?$/.test(String(value))

/** Codes are equal only as texts ("01" is not "1"), however lists pad them, while what can be counted has the order of numbers ("9" comes before "10"). */
function compare(sign: Comparison, left: Value, right: Value): boolean {
  // Such as the date of a row that has none: it lies neither before nor after another.
  if (Number.isNaN(left) || Number.isNaN(right)) return sign === '!='
  const numbers = isNumber(left) && isNumber(right)
  if (sign === '==' || sign === '!=') {
    const counted = numbers && (typeof left === 'number' || typeof right === 'number')
    return (counted ? Number(left) === Number(right) : String(left).trimEnd() === String(right).trimEnd()) === (sign === '==')
  }
  const order = numbers ? Number(left) - Number(right) : Number(left > right) - Number(left < right)
  return { '>=': order >= 0, '<=': order <= 0, '>': order > 0, '<': order < 0 }[sign]
}
