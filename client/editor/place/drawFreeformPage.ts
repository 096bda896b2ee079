import { ZynStorage } from '../../core/storage/ZynStorage.ts'
import { describeFields } from '../../fields/describeFields.ts'
import { bringOut, drawFreeForm } from '../../fields/layout/drawFreeForm.ts'
import { focusToNextWidget } from '../../fields/layout/focusToNextWidget.ts'
import { layoutKey } from '../../objects/details/layoutKey.ts'
import type { Drawn, Editor, Shown } from '../Editor.ts'
import { DefaultItemChange } from '../order/DefaultItemChange.ts'
import { chooseWhenFilled } from '../rows/choice/chooseRow.ts'
import { isChoice } from '../rows/choice/offerRows.ts'
import { drawScanInput } from '../scan/drawScanInput.ts'
import { text } from '../texts.ts'
import { fieldContext } from './fieldContext.ts'
import { onFocusORonBlurLoadAutoInvokeLink } from './onFocusORonBlurLoadAutoInvokeLink.ts'

/** The fields of a row with their boxes, in an element that is drawn once. Throws when the layout has no field. */
export function drawFreeformPage(editor: Editor, shown: Extract<Shown, { kind: 'form' }>, until: AbortSignal): Drawn {
  const { formNo, domID } = shown
  const { details, entry, mode, ways } = editor
  const layout = editor.layouts?.layouts.get(String(formNo))
  if (!layout) throw new Error(`Form ${formNo} has no layout.`)
  const fields = describeFields(layout, details, formNo, domID)
  const isEmpty = fields.every(({ hidden }) => hidden)
  if (isEmpty && !ways.withoutFields) {
    // The layout that lies on the device may be an old one.
    void ZynStorage.removeItem(layoutKey(details.name, formNo, details.getFormDetails(formNo)?.scrFlag || 'F'))
    throw new Error(text.noFields)
  }
  const element = drawFreeForm({
    layout,
    fields,
    context: fieldContext(editor, formNo, domID, until),
  })
  if (isEmpty) element.prepend(Object.assign(document.createElement('p'), { className: 'below', textContent: ways.withoutFields }))
  element.id = `main-flow-container_${entry.object.name.trim()}`
  element.addEventListener('focusin', onFocusORonBlurLoadAutoInvokeLink)
  const entries = fields.filter(({ hidden, fixed }) => !hidden && !fixed)
  if (isChoice(editor, formNo)) chooseWhenFilled(editor, formNo, domID, entries, until)
  const scan = drawScanInput(editor, shown, fields, until)
  // Once the form stands before the user.
  setTimeout(() => {
    if (until.aborted) return
    // Who opens a row again wants to look at it first.
    if (scan && (shown.before?.isNew ?? mode === 'A')) scan.focus()
    else focusToNextWidget(element)
    DefaultItemChange(editor, formNo, domID)
  })
  return {
    element,
    above: scan?.element,
    entryRows: [shown],
    bringOut: (field) => bringOut(element, field),
    askFirst: () => (scan?.isWeighing ? text.stillWeighing : ''),
  }
}
