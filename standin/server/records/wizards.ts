import { writeXml } from '../../../kit/texts/xml.ts'
import { ChangeSetEnvelope, writeChangeSetHeader } from '../../../wire/records/changeSet.ts'
import { attributeNode, type DetailRow, newRowAttributes, readDetails, writeDetail } from '../../../wire/records/detailXml.ts'
import { writeFormRows } from '../../../wire/records/formRows.ts'
import type { Asked, SessionAnswers } from '../answers.ts'
import type { BusinessObject } from '../businessObject.ts'
import { about } from '../details/about.ts'
import { errorReply, writeErrors } from '../errors.ts'
import type { Session, Visitor } from '../visitors.ts'
import { newDetail, objectionsToRows } from './editing.ts'
import { editorOf } from './editorOf.ts'
import { toFields, toRow } from './recordRows.ts'
import { derive } from './rules.ts'
import { formAfter, formBefore, isSubForm } from './subForms.ts'

/** The pages of a wizard as the server has them: form -> its rows. A new one has those that its user has reached. */
export type WizardPages = Map<number, DetailRow[]>

/**
 * Begins a wizard, also one that is booked already: then its end gets its first reply. Of a new record that comes with rows the user has
 * reached only the pages that have some.
 */
function begin(object: BusinessObject, asked: Asked, session: Session): string {
  const { visitor, values } = asked
  const given = values.ALL_FORM_XML ?? '<Root/>'
  const isNew = !readDetails(given, 1).length
  const pages: WizardPages = isNew
    ? new Map([[1, [newDetail(visitor, object, 1, '1')]]])
    : new Map(
        object.forms
          .map((_, index): [number, DetailRow[]] => [index + 1, readDetails(given, index + 1)])
          .filter(([, rows], _, [first]) => rows.length || first![1][0]!.attributes.dbID),
      )
  visitor.wizards.set(editorOf(object, asked, session), pages)
  return writeFormRows(isNew ? pages.get(1)! : [])
}

/** A row with what it has from the start. */
function addRow(object: BusinessObject, { visitor, values }: Asked): string {
  const { FORM_NO, LAST_DOM_ID = '1' } = values
  if (!object.forms[Number(FORM_NO) - 1]) return errorReply.named('E', `There is no form ${FORM_NO}.`)
  return writeFormRows([newDetail(visitor, object, Number(FORM_NO), LAST_DOM_ID)])
}

/** The rows of a page that is left, from parameters like "Detail2_SEP1_3_SEP1_minute". */
function readPage(values: Asked['values'], formNo: number, known: readonly DetailRow[] = []): DetailRow[] {
  const rows = new Map<string, Record<string, string>>()
  for (const [name, value = ''] of Object.entries(values)) {
    const [form, domID = '', field = ''] = name.split('_SEP1_')
    if (form === `Detail${formNo}` && field) rows.set(domID, { ...rows.get(domID), [field]: value })
  }
  return [...rows].map(([domID, fields]) => {
    const { [attributeNode]: attribute = writeXml('attribute', '', newRowAttributes), ...texts } = fields
    const [read] = readDetails(`<Detail${formNo}>${attribute}</Detail${formNo}>`, formNo)
    const own = new Map([...read!.fields, ...Object.entries(texts).map(([name, value]) => [name, { value, attributes: {} }] as const)])
    return { form: formNo, domID, attributes: known.find((row) => row.domID === domID)?.attributes ?? {}, fields: own }
  })
}

/** Keeps a page that is left, with its sub-forms. */
function keepPage(object: BusinessObject, pages: WizardPages, values: Asked['values'], formNo: number): void {
  for (let form = formNo; form === formNo || isSubForm(object, form); form++) pages.set(form, readPage(values, form, pages.get(form)))
}

/** A page as it is shown, with what follows from its values. */
const showPage = (visitor: Visitor, object: BusinessObject, formNo: number, rows: readonly DetailRow[]): string => {
  const form = object.forms[formNo - 1]!
  const shown = rows.map((row) => {
    const attribute = row.fields.get(attributeNode)
    const fields = toFields(visitor, form, derive(visitor, form, toRow(row)))
    return { ...row, fields: new Map([...(attribute ? [[attributeNode, attribute] as const] : []), ...fields]) }
  })
  return writeFormRows(shown)
}

/** Keeps the page that is left, and answers with the next or the previous one. */
const turnTo =
  (direction: 'next' | 'previous') =>
  (object: BusinessObject, asked: Asked, session: Session): string => {
    const { visitor, values } = asked
    const pages = visitor.wizards.get(editorOf(object, asked, session))
    const formNo = Number(values.FORM_NO)
    const form = object.forms[formNo - 1]
    if (!pages || !form) return errorReply.named('E', 'This wizard has not begun.')
    const objections = direction === 'next' ? objectionsToRows(visitor, form, readPage(values, formNo, pages.get(formNo))) : []
    if (objections.some(({ type }) => type === 'E')) return writeFormRows([], writeErrors(objections))
    keepPage(object, pages, values, formNo)
    const target = direction === 'next' ? formAfter(object, formNo) : formBefore(object, formNo)
    const next = object.forms[target - 1]
    if (!next) return 'false'
    const initial = next.initial ?? (next.scrFlag === 'F' ? [{}] : [])
    if (!pages.has(target))
      pages.set(
        target,
        initial.map((given, index) => newDetail(visitor, object, target, String(index + 1), given)),
      )
    const page = showPage(visitor, object, target, pages.get(target)!)
    return objections.length ? page.replace('<Root>', `<Root>${writeErrors(objections)}`) : page
  }

/** The end of a wizard that comes with its last page only: the whole record, as a transaction would send it. */
export function gatherPages(object: BusinessObject, { visitor, values }: Asked, editor: string): Asked['values'] {
  const pages = visitor.wizards.get(editor)!
  keepPage(object, pages, values, Number(values.FORM_NO))
  const key = pages.get(1)?.[0]?.attributes.dbID ?? ''
  const details = [...pages.values()].flat().map((row) => writeDetail(row, object.code))
  const header = writeChangeSetHeader({ objName: object.code, forcedSave: values.forcedSave ?? 'false' })
  return { ...values, EDIT_FLAG: key ? 'E' : 'A', PK_VALUES: key, CHG_STR: ChangeSetEnvelope(header, details.join('')) }
}

export const wizards: SessionAnswers = {
  'RIAWizardHandlerServlet CREATE_WIZARD_BEAN': about(begin),
  'RIAWizardHandlerServlet BLANK_DOM_FOR_ADD': about(addRow),
  'RIAWizardHandlerServlet next': about(turnTo('next')),
  'RIAWizardHandlerServlet previous': about(turnTo('previous')),
}
