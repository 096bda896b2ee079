/*
 * Turns a form's popup links into options that open a pick list over the record. A link with a
 * readable filter goes one of two ways: rows of a sub-form are taken from the open record, rows of
 * another object are found on the phone or asked of the server. Both ways meet in `choose`, which
 * gives back the picked row or undefined. After that the sub-form's row is opened in the same
 * editor, or the other record on a screen of its own.
 */
import eye from 'lucide-static/icons/eye.svg?raw'
import { icon } from '../../../kit/icon.ts'
import { byName } from '../../../kit/texts/byName.ts'
import { readList } from '../../../kit/texts/lists.ts'
import { isPopupLabel, type LinkActionInfoBean } from '../../../wire/details/LinkActionInfoBean.ts'
import type { LookupRow } from '../../../wire/lookups/lookup.ts'
import { describePopup } from '../../../wire/lookups/PophelpDescriptor.ts'
import { currentPage } from '../../core/frame/pages.ts'
import { ZynAlert } from '../../core/frame/popups/ZynAlert.ts'
import { openScreen } from '../../core/screens.ts'
import { isDataModel } from '../../device/dataModels/records.ts'
import { describeFields } from '../../fields/describeFields.ts'
import type { RecordOption } from '../../objects/actions/recordOptions.ts'
import { entryOf } from '../../objects/details/entryOf.ts'
import { loadObjDetails } from '../../objects/details/objectDetails.ts'
import { getFilterExpresionResult, isReadable } from '../../objects/lookup/filterExpression.ts'
import { openPopHelp } from '../../objects/lookup/openPopHelp.ts'
import { keyFieldNames } from '../../objects/record/keyInfo.ts'
import type { Editor } from '../Editor.ts'
import { pressButton } from '../order/runOrder.ts'
import { needLayout } from '../requests/loadLayouts.ts'
import { text } from '../texts.ts'
import { linkedRows } from './linkedRows.ts'

/** The ways from the row on screen to rows that have to do with it. They come over the record, which stays open. */
export function popupLabels(editor: Editor): RecordOption[] {
  const { details, place } = editor
  if (place.kind !== 'form') return []
  return details
    .getLinkActionInfoBeans(place.formNo)
    .filter(isPopupLabel)
    .map((link) => ({
      title: link.title,
      icon: () => icon(eye),
      forSeveral: false,
      isGrave: false,
      async run() {
        // Both ways below depend on the filter, so one that can't be read ends here, with its text
        // in the alert.
        if (!isReadable(link.linkArg)) return ZynAlert.showAlert(`${text.unreadableFilter}\n${link.linkArg}`)
        // A link that names an object leads to that object even if `linkForm` is a sub-form; a
        // name of mere blanks counts as none.
        const isPart = details.isSubForm(Number(link.linkForm)) && !link.targetObject.trim()
        return isPart ? showParts(editor, link) : showLinked(editor, link)
      },
    }))
}

/** Rows of a sub-form that belong to the row on screen. The chosen one is opened there. */
async function showParts(editor: Editor, link: LinkActionInfoBean): Promise<void> {
  const { details, layouts, model, place, rows: record, subFormRows } = editor
  const form = Number(link.linkForm)
  // `place` was taken before this wait, so the rows and the parent below belong to the row on
  // which the option was run.
  if (place.kind !== 'form' || !(await needLayout(editor, form))) return
  const layout = layouts?.layouts.get(String(form))
  const fields = layout ? describeFields(layout, details, form, '').filter(({ hidden, label }) => label && !hidden) : []
  const rows = record.of(form, subFormRows.parentIn(form, place)).map(({ domID }) => model.buildRowMap(form, domID))
  // The filter's placeholders are filled from this row: with `delivered==:quantity:` and a
  // quantity of 12, the parts with 12 delivered are offered.
  const parent = model.buildRowMap(place.formNo, place.domID)
  const chosen = await choose(
    editor,
    link,
    { rows, parent: () => parent },
    fields.map(({ name }) => name),
  )
  if (chosen?.domID) pressButton(editor, { event: 'open', form, row: chosen.domID })
}

/** Records of another object: as the phone has them, else as the server does. The chosen one is shown, and leads back here. */
async function showLinked(editor: Editor, link: LinkActionInfoBean): Promise<void> {
  const name = link.targetObject.trim()
  const answer = await loadObjDetails(name)
  // The editor may have been left during the wait; then neither an alert nor a list should come
  // up.
  if (editor.left.aborted) return
  if (answer.kind !== 'reply') {
    if ('message' in answer) await ZynAlert.showAlert(answer.message)
    return
  }
  // What all rows have in common needn't be read in each.
  const common = [...link.linkArg.matchAll(/(\w+)\s*==/g)].map(([, column]) => column)
  const columns = answer.reply.columns.map(({ fieldName }) => fieldName)
  const keyNames = readList(keyFieldNames(answer.reply), ':')
  const filter = getFilterExpresionResult(link.linkArg, editor.model, editor.formNo)
  // The finished filter reads columns as `value.name`, so `value.status` yields `status`. Such
  // columns are fetched even if the list doesn't show them, since the filter is tested against
  // them.
  const named = [...filter.matchAll(/\bvalue\.([\w$]+)/g)].map(([, column]) => column!)
  const findRows = () => linkedRows(answer.reply, filter, [...new Set([...columns, ...keyNames, ...named])], editor.left)
  // For a data model no rows are handed over, and the lookup finds them by the descriptor's name.
  // Otherwise it gets a function, so that the server is asked when the lookup calls it.
  const known = (await isDataModel(name)) ? {} : { findRows }
  // A column that the filter ties down with `==` isn't shown: `cust_name==:cust_name: &&
  // status!='P'` drops `cust_name` but not `status`.
  const chosen = await choose(
    editor,
    link,
    known,
    columns.filter((column) => !common.includes(column)),
  )
  if (!chosen) return
  const row = byName(chosen)
  const keys = keyNames.map((key) => row[key] ?? '')
  // A record can't be opened with part of its key. The length is tested too, because `every` is
  // true for an empty list.
  if (!keys.length || !keys.every(Boolean)) return
  const object = await entryOf(name, link.title)
  // Each key part ends in a colon, the last one too: `A` and `1` become `A:1:`.
  if (object) await openScreen('editor', { object, mode: 'V', keys: keys.map((key) => `${key}:`).join('') }, currentPage())
}

type Known = Pick<Parameters<typeof openPopHelp>[0], 'rows' | 'findRows' | 'parent'>

async function choose(editor: Editor, link: LinkActionInfoBean, known: Known, columns: string[]): Promise<LookupRow | undefined> {
  const { entry, editorId, formNo, left, model } = editor
  const { title, linkArg, targetObject } = link
  // A link to a sub-form names no object, so the editor's own object stands in.
  const descriptor = describePopup({
    DATA_MODEL_NAME: targetObject.trim() || entry.object.name,
    FILTER_EXPR: linkArg,
    MSG_TITLE: title,
    POPHELP_COLS: columns.join(','),
  })
  const lookup = { ...known, object: entry.object.name, form: formNo, field: '', descriptor, entry: '', model, editorId }
  const choice = await openPopHelp(lookup, { title, current: '', until: left })
  // One row is wanted, so the first is taken; a list closed without a choice gives undefined.
  return choice?.chosen[0]
}
