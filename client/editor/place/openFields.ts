import { isChosen } from '../../../wire/records/detailXml.ts'
import type { Descriptor } from '../../fields/Descriptor.ts'
import { describeFields } from '../../fields/describeFields.ts'
import { checkField } from '../../fields/values/checkField.ts'
import type { FieldId } from '../../objects/record/fieldKey.ts'
import type { Editor, EntryRow } from '../Editor.ts'

/** What the user can't mend is for the server to refuse, and a row that he hasn't chosen may stay as it is. */
export function openFields({ place, model, details, layouts, rows }: Editor, only?: string): Descriptor[] {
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

/** What is wrong with each of the fields, empty where nothing is. */
export const checkFields = ({ model }: Editor, fields: readonly Descriptor[]): (readonly [FieldId, { error: string }])[] =>
  fields.map((field) => [field.id, { error: checkField(field, model.get(field.id).value, model.cameWith(field.id)) }])
