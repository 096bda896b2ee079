/*
 * Opens the tax form for the row on screen. The row is noted in `editor.taxed`, by which the other
 * tax functions find the owner, and its tax XML is spread into rows before the page is shown.
 */
import { taxForm } from '../../../wire/records/taxes.ts'
import type { Editor } from '../Editor.ts'
import { checkForm } from '../place/checkForm.ts'
import { showTableFormPage } from '../place/showForm.ts'
import { noteBefore } from '../rows/store/rowBefore.ts'
import { describeTax } from './describeTax.ts'
import { takeTaxes } from './taxesOfRow.ts'

/** Shows the taxes of the row on screen. */
export function openTaxes(editor: Editor): void {
  const { place, mode, model, rows } = editor
  if (place.kind !== 'form' || !checkForm(editor)) return
  const { kind, formNo, domID, before, list } = place
  editor.taxed = { row: { kind, formNo, domID, before, list } }
  takeTaxes(editor, place)
  if (mode !== 'V') editor.taxed.before = noteBefore(editor, taxForm, false)
  // Nobody waits for the names: each is filled in when it comes.
  for (const tax of rows.of(taxForm)) if (!model.get(`Detail${taxForm}.${tax.domID}.tax_descr`).value) void describeTax(editor, tax.domID)
  showTableFormPage(editor, taxForm)
}
