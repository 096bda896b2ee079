import type { ActionInfoBean } from '../../../wire/details/ActionInfoBean.ts'
import { currentPage } from '../../core/frame/pages.ts'
import { ZynLinkContainer } from '../../feeds/list/ZynLinkContainer.ts'
import type { Acted } from '../../objects/actions/Acted.ts'
import { asksUser, fillsForm } from '../../objects/actions/performAction.ts'
import { confirmAction, performActionOnSelectedFeeds } from '../../objects/actions/performActionOnSelectedFeeds.ts'
import { type RecordOption, recordOptions } from '../../objects/actions/recordOptions.ts'
import { keyFieldNames } from '../../objects/record/keyInfo.ts'
import type { Editor } from '../Editor.ts'
import { pressButton } from '../order/runOrder.ts'
import { recordInWords } from '../rows/formColumns.ts'
import { presentOption } from '../rows/presentOption.ts'
import { infoOptions } from '../rows/showLinkPopup.ts'
import { popupLabels } from './popupLabel.ts'

/** What can be done with the open record beside filling it in: what the server lists for the form, and what other rooms add. */
export function editorOptions(editor: Editor): RecordOption[] {
  const { place } = editor
  if (!('over' in place)) return []
  const row = place.kind === 'form' ? place : undefined
  const acted = actedRecord(editor, row)
  // The links of a list are about one of its rows, and stand there.
  const options = recordOptions(acted, {
    forms: [place.formNo],
    links: () => row !== undefined,
    run: (action) => perform(editor, acted, action),
  })
  return [...options, ...popupLabels(editor), ...(row ? infoOptions(editor, editor.model.buildRowMap(row.formNo, row.domID)) : [])]
}

/** What can be done with a row where it stands in its list. */
export function rowOptions(editor: Editor, formNo: number, domID: string): RecordOption[] {
  const acted = actedRecord(editor, { formNo, domID })
  const options = recordOptions(acted, {
    forms: [formNo],
    links: () => true,
    ofRow: true,
    run: (action) => perform(editor, acted, action, domID),
  })
  return [...presentOption(editor, formNo, domID), ...options, ...infoOptions(editor, editor.model.buildRowMap(formNo, domID))]
}

/** The record, and the row that is meant of it: a line knows the key of its item. */
function actedRecord(editor: Editor, row?: { formNo: number; domID: string }): Acted {
  const { entry, details, keys, mode, rows, model } = editor
  const [header] = rows.of(1)
  const own = row && model.buildRowMap(row.formNo, row.domID)
  const record = { key: keys, keyNames: keyFieldNames(details), data: { ...(header && model.buildRowMap(1, header.domID)), ...own } }
  return { entry: entry.object, details, mode, records: [record], inWords: recordInWords(editor), from: currentPage }
}

/** `row`: only that one of a list is meant. */
async function perform(editor: Editor, acted: Acted, action: ActionInfoBean, row?: string): Promise<void> {
  if (asksUser(action) || (editor.mode !== 'V' && fillsForm(action))) {
    if (await confirmAction(acted, action)) pressButton(editor, { event: 'action', action, row })
    return
  }
  // What the server has changed isn't shown here any more.
  const makeWay = (): void => void (editor.mode === 'V' && editor.leave())
  await performActionOnSelectedFeeds(acted, action, {
    // To edit the record takes the place of looking at it.
    opening: (mode) => mode === 'E' && editor.leave(),
    unsure: makeWay,
    done(_, change) {
      makeWay()
      return change !== undefined && currentPage() instanceof ZynLinkContainer
    },
  })
}
