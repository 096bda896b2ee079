import type { Answer, Answers } from '../../../../wire/surveys/answers.ts'
import { readFieldName, setValue } from './fieldName.ts'
import type { Field, OpenSurvey } from './OpenSurvey.ts'

/** Boxes with one name are told apart by their order. */
const take = (answers: Answer[], column: string): string | undefined => {
  const place = answers.findIndex(([name]) => name === column)
  return place < 0 ? undefined : answers.splice(place, 1)[0]![1]
}

/** Puts answers back into a survey, before its scales are drawn. What the survey doesn't ask any more has no place there. */
export function fillAnswers({ fields }: OpenSurvey, { contexts, rows }: Answers): void {
  const left = { contexts: contexts.map((one) => [...one]), rows: rows.map((row) => ({ ...row, fields: [...row.fields] })) }
  const chosen = new Map<string, string | undefined>()
  const find = (field: Field): string | undefined => {
    const name = readFieldName(field)
    if (name?.kind === 'context') return take(left.contexts[name.context - 1] ?? [], name.column)
    if (name?.kind !== 'detail') return undefined
    const row = left.rows.find(
      (one) => one.form === name.form && one.domID === name.domID && one.fields.some(([column]) => column === name.column),
    )
    return row && take(row.fields, name.column)
  }
  for (const field of fields) {
    if (field.type === 'radio' && !chosen.has(field.name)) chosen.set(field.name, find(field))
    const value = field.type === 'radio' ? chosen.get(field.name) : find(field)
    if (value !== undefined) setValue(field, value)
  }
}
