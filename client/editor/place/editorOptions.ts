import type { ActionInfoBean } from '../../../wire/details/ActionInfoBean.ts'
import { currentPage } from '../../core/frame/pages.ts'
import { ZynLinkContainer } from '../../feeds/list/ZynLinkContainer.ts'
import type { Acted } from '../../objects/actions/Acted.ts'
import { performActionOnSelectedFeeds } from '../../objects/actions/performActionOnSelectedFeeds.ts'
import { type RecordOption, recordOptions } from '../../objects/actions/recordOptions.ts'
import { keyFieldNames } from '../../objects/record/keyInfo.ts'
import type { Editor } from '../Editor.ts'
import { popupLabels } from './popupLabel.ts'

/** What can be done with the open record beside filling it in: what the server lists for the form, and what other rooms add. */
export function editorOptions(editor: Editor): RecordOption[] {
  const { place } = editor
  if (!('over' in place)) return []
  const acted = actedRecord(editor)
  const options = recordOptions(acted, { forms: [place.formNo], links: () => true, run: (action) => perform(editor, acted, action) })
  return [...options, ...popupLabels(editor)]
}

/** The record, and of its rows the one that stands before the user: a line knows the key of its item. */
function actedRecord({ entry, details, keys, mode, rows, model, place }: Editor): Acted {
  const [header] = rows.of(1)
  const row = place.kind === 'form' ? model.buildRowMap(place.formNo, place.domID) : {}
  const record = { key: keys, keyNames: keyFieldNames(details), data: { ...(header && model.buildRowMap(1, header.domID)), ...row } }
  return { entry: entry.object, details, mode, records: [record], from: currentPage }
}

const perform = (editor: Editor, acted: Acted, action: ActionInfoBean): Promise<void> =>
  performActionOnSelectedFeeds(acted, action, {
    // To edit the record takes the place of looking at it.
    opening: (mode) => mode === 'E' && editor.leave(),
    done(_, change) {
      // What the server has changed isn't shown here any more.
      if (editor.mode === 'V') editor.leave()
      return change !== undefined && currentPage() instanceof ZynLinkContainer
    },
  })
