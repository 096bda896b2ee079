import { html } from 'lit'
import { checkNull } from '../../../kit/texts/checkNull.ts'
import { showToolTip } from '../../core/frame/popups/showToolTip.ts'
import type { Content } from '../../core/frame/WallToWallPanel.ts'
import { titleWords } from '../../fields/wordsFor.ts'
import { keyFieldNames, keyValues, readKeyInfo } from '../../objects/record/keyInfo.ts'
import type { Editor } from '../Editor.ts'
import { deselecteDispMetadata } from '../rows/deselecteDispMetadata.ts'
import { formColumns } from '../rows/formColumns.ts'
import { openParent, parentForm } from '../rows/store/parentRow.ts'
import { text } from '../texts.ts'

const modes = { A: text.adding, E: text.editing, V: text.viewing }

/** "Adding", "Editing" or "View", and what the form's key info tells of the record. */
export function headerTransactionLableWidget(editor: Editor): Content {
  const { mode } = editor
  const owner = ownerTitle(editor)
  return html`
    <div class="topLabelPanel-trans">
      <span class="transLabelMsg">${modes[mode]}${owner && html` <span class="owner">${owner}</span>`}</span>
      ${mode === 'A' ? null : drawKeyInfo(editor)}
    </div>`
}

/** The record alone, for editors that don't name what is done. */
export function keyInfoHeader(editor: Editor): Content {
  const key = drawKeyInfo(editor)
  return key && html`<div id="keyInfoHorizontalPanel" class="topLabelPanel-trans">${key}</div>`
}

/** In a sub-form, the line to which everything there belongs. */
function ownerTitle(editor: Editor): string {
  const { details, formNo, model } = editor
  const form = parentForm(editor, formNo)
  const row = form !== formNo && details.hasSeveralRows(form) && openParent(editor)
  return row ? (deselecteDispMetadata(editor, form, model.buildRowMap(form, row)).textContent ?? '') : ''
}

function drawKeyInfo(editor: Editor): Content {
  const key = keyText(editor)
  // A finger has no other way to read what didn't fit.
  const showWhole = ({ currentTarget }: Event): void => showToolTip(currentTarget as Element, key, editor.left)
  return key
    ? html`<button id="keyInfoLabel" class="tranIdLabel html-tooltip" title=${key} html-content=${key} rel="keyInfoLabel"
        @click=${showWhole}>${key}</button>`
    : null
}

/** "Party : P1, Date : 01-Jan-2027"; where the form has no key info, the keys of the record: "S1, 4711". */
export function keyText(editor: Editor): string {
  const { details, formNo, keys, rows } = editor
  const [header, columns] = [rows.of(1)[0]?.fields, formColumns(editor, 1)]
  const say = (column: string): string => titleWords(columns.get(column), checkNull(header?.get(column)?.value))
  const info = readKeyInfo(details.getFormDetails(formNo) ?? { keyInfo: '' })
  if (!info.length) return keys && keyValues(keys, keyFieldNames(details), say).join(', ')
  return info
    .map(({ label, column }) => [label, say(column)])
    .flatMap(([label, value]) => (value ? [label ? `${label} : ${value}` : value] : []))
    .join(', ')
}
