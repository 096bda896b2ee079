import { type Answer, type AnswerRow, writeAnswers } from '../../../../wire/surveys/answers.ts'
import { pageValue, setPageValue } from '../../window.ts'
import { answerIn, answers, isEmpty, lastPart, readFieldName } from './fieldName.ts'
import { type Field, openSurvey } from './OpenSurvey.ts'

/** What the user is told of an answer that is missing. */
export function handleMandatory(field: Field): string {
  const own = field.getAttribute('errMsg')?.trim()
  if (own) return own
  const column = lastPart(field.name)
  const name = field.getAttribute('validName')?.trim() ?? ''
  if (name.length < 2) return `Please Enter ${column}.`
  return column === 'result' ? `Please Enter Result for ${name}.` : `Please Enter ${name}.`
}

/** The value of a context that answers name by the end of its own name. */
export const getContextValue = (key: string): string | undefined =>
  openSurvey()?.fields.find((field) => field.getAttribute('contextname') === 'context_code' && field.name.endsWith(key))?.value

/** Contexts are numbered from 1 on; one without fields stays empty. */
function readContexts(fields: readonly Field[]): Answer[][] {
  const contexts: Answer[][] = []
  for (const field of fields) {
    const name = readFieldName(field)
    if (name?.kind !== 'context' || name.context < 1) continue
    while (contexts.length < name.context) contexts.push([])
    if (name.column && answers(field, fields)) contexts[name.context - 1]!.push([name.column, answerIn(field)])
  }
  return contexts
}

/** A row is what stands together: fields of the same number further down begin another one. */
function readRows(fields: readonly Field[], form: number): AnswerRow[] {
  const rows: (AnswerRow & { fields: Answer[] })[] = []
  for (const field of fields) {
    const name = readFieldName(field)
    if (name?.kind !== 'detail' || name.form !== form || !answers(field, fields)) continue
    if (rows.at(-1)?.domID !== name.domID) rows.push({ form, domID: name.domID, fields: [] })
    const key = field.getAttribute('offlineKey')
    const value = (key && getContextValue(key)) || answerIn(field)
    rows.at(-1)!.fields.push([name.column, value])
  }
  return rows
}

function build(totForms: string, editFlag: string, needsAll: boolean): string {
  const survey = openSurvey()
  const fields = survey?.fields ?? []
  const forms = Array.from({ length: Number(totForms) || 0 }, (_, index) => index + 1)
  const contexts = readContexts(fields)
  const isOf = (form: number) => (field: Field) => {
    const name = readFieldName(field)
    return name?.kind === 'detail' && name.form === form
  }
  const asked = contexts.length ? fields : forms.flatMap((form) => fields.filter(isOf(form)))
  const missing = needsAll && asked.find((field) => field.getAttribute('isReq') === 'true' && isEmpty(field, fields))
  if (survey && missing) {
    survey.missing = { field: missing, message: handleMandatory(missing) }
    setTimeout(() => missing.focus())
    return survey.missing.message
  }
  // From now on suggestions are asked for under the same name.
  if (pageValue('global_obj_name')) setPageValue('global_obj_name', 'emp_survey')
  const rows = forms.flatMap((form) => readRows(fields, form))
  return writeAnswers({ contexts, rows }, pageValue('global_obj_name'), editFlag === 'A' ? 'new' : 'known')
}

/** The answers as XML; or what is to be said of the first one that is missing. */
export const buildSurveyXmlString = (totForms: string, editFlag: string): string => build(totForms, editFlag, true)
/** The answers so far, whatever is missing. */
export const buildEnteredXmlString = (totForms: string, editFlag: string): string => build(totForms, editFlag, false)
