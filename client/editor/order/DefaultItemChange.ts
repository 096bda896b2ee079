import { attributeNode, isChosen, isNewRow } from '../../../wire/records/detailXml.ts'
import type { Editor } from '../Editor.ts'
import { queueChange } from './runOrder.ts'

/** No field of its own: by this name servers want to hear that an old row is opened. */
const openedField = 'itm_defaultedit'

/**
 * What the server has put into a new row has consequences, too: sends the change of each of its item-change fields that holds a
 * value.
 */
export function DefaultItemChange(editor: Editor, formNo: number, domID: string): void {
  const { ways, mode, model, itemChangeFields } = editor
  const row = model.getRow(formNo, domID)
  if (!row || row.asked || mode === 'V' || !isChosen(row)) return
  const { attributes, fields } = row
  const watched = itemChangeFields.get(formNo) ?? []
  // Once: what the user has changed in the row since is his.
  row.asked = watched
  if (ways.keepsOldRows && !isNewRow(fields.get(attributeNode)?.attributes.updateFlag, attributes.dbID)) {
    if (watched.includes(openedField)) queueChange(editor, `Detail${formNo}.${domID}.${openedField}`)
    return
  }
  for (const field of watched) if (fields.get(field)?.value.trim()) queueChange(editor, `Detail${formNo}.${domID}.${field}`)
}
