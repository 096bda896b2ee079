import type { Field } from './OpenSurvey.ts'

const contextStart = 'scope_context.'

/** Where the answer of a field goes: "Detail2.5.result", or "scope_context.1.customer" with the column in an attribute. */
type FieldName =
  { kind: 'detail'; form: number; domID: string; column: string } | { kind: 'context'; context: number; column: string } | undefined

export const lastPart = (name: string): string => name.slice(name.lastIndexOf('.') + 1)
const between = (name: string): string => name.slice(name.indexOf('.') + 1, name.lastIndexOf('.'))

export function readFieldName(field: Field): FieldName {
  const { name } = field
  const [, form] = /^Detail(\d+)\./.exec(name) ?? []
  if (form) return { kind: 'detail', form: Number(form), domID: between(name), column: lastPart(name) }
  if (!name.includes(contextStart)) return undefined
  return { kind: 'context', context: Number(between(name)) || 0, column: field.getAttribute('contextName') ?? '' }
}

const isTick = (field: Field): field is HTMLInputElement => field instanceof HTMLInputElement && /^(radio|checkbox)$/.test(field.type)

/** Of several buttons with one name the chosen one answers for all, and while none is chosen the first. */
export function answers(field: Field, fields: readonly Field[]): boolean {
  if (field.type !== 'radio') return true
  const group = fields.filter(({ type, name }) => type === 'radio' && name === field.name)
  return field === (group.find(answerIn) ?? group[0])
}

/** What a field says. A box that isn't ticked, and a button that isn't chosen, say nothing. */
export const answerIn = (field: Field): string => (isTick(field) && !field.checked ? '' : field.value)

/** Whether nothing has been answered there; of buttons and boxes with one name one is enough. */
export const isEmpty = (field: Field, fields: readonly Field[]): boolean =>
  isTick(field) ? !fields.some((one) => one.name === field.name && isTick(one) && one.checked) : !field.value

export function setValue(field: Field, value: string): void {
  if (isTick(field)) field.checked = value !== '' && field.value === value
  // Only its user can choose a file.
  else if (field.type !== 'file') field.value = value
}
