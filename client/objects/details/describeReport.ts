import { isOnline } from '../../../bridges/phone/network.ts'
import { type ObjFormDetails, plainForm } from '../../../wire/details/formDetails.ts'
import type { PopHelpRequest } from '../../../wire/lookups/popHelp.ts'
import type { Answer, Manner } from '../../core/requests/ask.ts'
import { onTablet } from '../../core/session.ts'
import { populatePopHelpFieldsList } from '../lookup/popHelp.ts'
import type { ObjDetails } from './ObjDetails.ts'
import { loadObjDetails } from './objectDetails.ts'

/** What a report is about is entered in a single form, of which the server knows only the fields. */
const form: ObjFormDetails = { ...plainForm, no: '1', TranIdCols: '', scrFlag: 'F' }

/** Finds out what a report is and which of its fields have lookups; the layout of its form comes like that of any other. */
export async function describeReport(
  details: ObjDetails,
  { record }: { record?: PopHelpRequest['record'] },
  manner: Manner,
): Promise<Answer<unknown>> {
  // What the phone lacks without a network keeps nobody from filling in the form.
  const way = { ...manner, gates: isOnline() }
  const lookups = await populatePopHelpFieldsList(details, { objectType: 'W', record, mayLack: true }, way)
  if (lookups.kind !== 'reply') return lookups
  const known = onTablet() ? lookups : await loadObjDetails(details.name, 'R', way)
  if (known.kind !== 'reply') return known
  details.forms = [form]
  details.buttons = [{ formNo: form.no, name: 'Finish', title: 'Ok' }]
  return known
}
