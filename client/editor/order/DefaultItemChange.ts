import { attributeNode, isChosen, isNewRow } from '../../../wire/records/detailXml.ts'
import type { Editor } from '../Editor.ts'
import { sendChange } from './runOrder.ts'

/**
 * What the server has put into a new row has consequences, too: sends the change of each of its item-change fields that holds a
 * value.
 */
export function DefaultItemChange(editor: Editor, formNo: number, domID: string): void {
  const { ways, mode, model, itemChangeFields } = editor
  const row = model.getRow(formNo, domID)
  if (!row || row.isAsked || mode === 'V' || !isChosen(row)) return
  // Once: what the user has changed in the row since is his.
  row.isAsked = true
  const { attributes, fields } = row
  if (ways.keepsOldRows && !isNewRow(fields.get(attributeNode)?.attributes.updateFlag, attributes.dbID)) return
  for (const field of itemChangeFields.get(formNo) ?? [])
    if (fields.get(field)?.value.trim()) sendChange(editor, `Detail${formNo}.${domID}.${field}`)
}
