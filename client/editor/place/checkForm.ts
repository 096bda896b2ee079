import { isChosen } from '../../../wire/records/detailXml.ts'
import type { Descriptor } from '../../fields/Descriptor.ts'
import { describeFields } from '../../fields/describeFields.ts'
import { chkBox } from '../../fields/kinds/chkBox.ts'
import { checkField } from '../../fields/values/checkField.ts'
import type { Editor, EntryRow } from '../Editor.ts'
import { leadToField } from './leadToField.ts'

/**
 * Checks what stands open for entry, or only the row that is named, and marks the fields that are wrong. False: the user has been led to
 * the first of them.
 */
export function checkForm(editor: Editor, row?: string): boolean {
  const { model, mode } = editor
  const fields = mode === 'V' || isLeftOut(editor) ? [] : openFields(editor, row)
  // A switch that nobody has touched says no.
  const untouched = fields.filter((field) => field.required && chkBox.fits(field) && !model.get(field.id).value)
  model.take(untouched.map(({ id }) => [id, { value: 'false' }]))

  const checked = fields.map(
    (field) => [field.id, { error: checkField(field, model.get(field.id).value, model.isEntered(field.id)) }] as const,
  )
  model.take(checked)
  const wrong = checked.find(([, { error }]) => error)
  if (wrong) leadToField(editor, wrong[0])
  return !wrong
}

/** A page that may stay empty, and for which neither the server nor the user has a row. */
const isLeftOut = ({ place, details, rows, startForm = 1 }: Editor): boolean =>
  place.kind === 'form' && !rows.of(place.formNo).length && !details.isMandatoryForm(place.formNo) && place.formNo !== startForm

/** What the user can't mend is for the server to refuse, and a row that he hasn't chosen may stay as it is. */
function openFields({ place, model, details, layouts, rows }: Editor, only?: string): Descriptor[] {
  const layout = 'over' in place && layouts?.layouts.get(String(place.formNo))
  if (!layout) return []
  const { formNo, entryRows } = place
  const described = describeFields(layout, details, formNo, '').filter(({ hidden, fixed }) => !hidden && !fixed)
  const counts = ({ domID }: EntryRow): boolean => {
    if (only !== undefined) return domID === only
    const row = rows.get(formNo, domID)
    return !row || isChosen(row)
  }
  return entryRows
    .filter(counts)
    .flatMap(({ domID, fields }) =>
      described.flatMap((field): Descriptor[] =>
        !fields || fields.includes(field.name) ? [{ ...field, id: `Detail${formNo}.${domID}.${field.name}` }] : [],
      ),
    )
    .filter(({ id }) => model.get(id).visible && !model.get(id).protect)
}
