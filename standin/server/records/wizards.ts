import { type DetailRow, readDetails } from '../../../wire/records/detailXml.ts'
import { writeFormRows } from '../../../wire/records/formRows.ts'
import type { Asked, SessionAnswers } from '../answers.ts'
import type { BusinessObject } from '../businessObject.ts'
import { about } from '../details/about.ts'
import { errorReply } from '../errors.ts'
import type { Session } from '../visitors.ts'
import { newDetail } from './editing.ts'

/** The pages of a wizard as the server has them: form -> its rows. */
export type WizardPages = Map<number, DetailRow[]>

/** One editor, one wizard, or one transaction. */
export const editorOf = (object: BusinessObject, { values }: Asked, { user }: Session): string =>
  [user.code, object.code, values.EDITOR_ID].join(' ')

/** Begins a wizard, also one that is booked already: then its end gets its first reply. */
function begin(object: BusinessObject, asked: Asked, session: Session): string {
  const { visitor, values } = asked
  const pages: WizardPages = new Map(object.forms.map((_, index) => [index + 1, readDetails(values.ALL_FORM_XML ?? '<Root/>', index + 1)]))
  const isNew = !pages.get(1)?.length
  if (isNew) pages.set(1, [newDetail(visitor, object, 1, '1')])
  visitor.wizards.set(editorOf(object, asked, session), pages)
  return writeFormRows(isNew ? pages.get(1)! : [])
}

/** A row with what it has from the start. */
function addRow(object: BusinessObject, { visitor, values }: Asked): string {
  const { FORM_NO, LAST_DOM_ID = '1' } = values
  if (!object.forms[Number(FORM_NO) - 1]) return errorReply.named('E', `There is no form ${FORM_NO}.`)
  return writeFormRows([newDetail(visitor, object, Number(FORM_NO), LAST_DOM_ID)])
}

export const wizards: SessionAnswers = {
  'RIAWizardHandlerServlet CREATE_WIZARD_BEAN': about(begin),
  'RIAWizardHandlerServlet BLANK_DOM_FOR_ADD': about(addRow),
}
