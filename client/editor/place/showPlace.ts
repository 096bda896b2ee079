import { logged } from '../../../kit/log.ts'
import { taxForm } from '../../../wire/records/taxes.ts'
import type { Drawn, Editor, Shown } from '../Editor.ts'
import { needLayout } from '../requests/loadLayouts.ts'
import { leaveTaxes } from '../taxes/taxesOfRow.ts'
import { text } from '../texts.ts'

/** Ends what the shown form watches. */
export function endPlace({ place }: Editor): void {
  if ('over' in place) place.over.abort()
}

/** Puts a form, or the list of its rows, where another stood. A drawing that breaks off is not left half: the user may try again. */
export function showPlace(editor: Editor, shown: Shown, draw: (until: AbortSignal) => Drawn): void {
  endPlace(editor)
  const { formNo } = shown
  if (!editor.details.isSubForm(formNo)) editor.openRow = shown.kind === 'form' ? shown : undefined
  if (formNo !== taxForm) leaveTaxes(editor)
  editor.formNo = formNo
  editor.model.setFormNo(formNo)
  if (shown.kind === 'form') editor.model.setDomId(shown.domID)
  const over = new AbortController()
  let problem = ''
  const drawn = logged(
    'ZynParentEditor',
    'showPlace',
    () => draw(over.signal),
    (error) => (problem = error),
  )
  if (drawn) {
    editor.place = { ...shown, ...drawn, over }
    editor.redraw()
    return
  }
  over.abort()
  const again = async (): Promise<void> => {
    // The layout may be to blame: it is looked at anew.
    editor.layouts?.layouts.delete(String(formNo))
    if ((await needLayout(editor, formNo)) && !editor.left.aborted) showPlace(editor, shown, draw)
  }
  showBroken(editor, `${text.notDrawn}\n${problem}`, () => void again())
}

/** What the user reads in place of a form that can't be had. */
export function showBroken(editor: Editor, message: string, again: () => void): void {
  // A second tap has told the user what he waits for. That sign would cover the button below.
  editor.endWait?.()
  endPlace(editor)
  editor.place = { kind: 'broken', message, again }
  editor.redraw()
}
