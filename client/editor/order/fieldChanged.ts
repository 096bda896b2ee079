import { within } from '../../../kit/within.ts'
import { taxForm } from '../../../wire/records/taxes.ts'
import type { FieldId } from '../../objects/record/fieldKey.ts'
import type { Editor } from '../Editor.ts'
import { describeTax } from '../taxes/describeTax.ts'
import { holdTaxes } from '../taxes/taxesOfRow.ts'
import { reckon } from './applyScriptAnswer.ts'
import { readChange } from './changedCell.ts'
import { awaitLookup, queueChange } from './runOrder.ts'

/** After that time its user goes on without the name of a tax. */
const longestWait = 5_000

/**
 * The user has left a field: if he has changed its value, the object's own rules run, then the server is asked if it wants to hear of
 * that field.
 */
export function fieldChanged(editor: Editor, id: FieldId, before?: string, since?: number): void {
  const change = readChange(editor, id)
  const { form, field } = change
  if (change.value === before || editor.left.aborted) return
  if (form === taxForm) holdTaxes(editor)
  reckon(editor, id, before, since)
  const isPercentage = form === taxForm && field === 'tax_perc'
  if (isPercentage || editor.itemChangeFields.get(form)?.includes(field)) queueChange(editor, id, since)
  if (form === taxForm && field === 'tax_env')
    awaitLookup(
      editor,
      within(longestWait, describeTax(editor, change.domID)).catch(() => {}),
    )
}
