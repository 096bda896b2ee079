/*
 * Puts together the list of a form's rows with its head, search, scan band, filter and the words
 * for an empty list, and returns the handles by which the editor works with it. Rows run from
 * listedRows into a FeedsManager, which passes those to be shown on to the placed list by their
 * ids. `open` holds the one row being filled in, and drawNow reads it whenever a row is drawn.
 * `refresh` brings rows, entry rows, counts and the empty state into line, and has to run once
 * before search and filter are made.
 */
import { bringOut as bringOutField } from '../../fields/layout/drawFreeForm.ts'
import { type FieldId, readFieldKey } from '../../objects/record/fieldKey.ts'
import { text } from '../../objects/texts.ts'
import type { Drawn, Editor, EntryRow } from '../Editor.ts'
import { pressButton } from '../order/runOrder.ts'
import { filterByMapping } from '../scan/filterByMapping.ts'
import { createFilterOptionsWidget } from './choice/createFilterOptionsWidget.ts'
import { isChoice, listedRows } from './choice/offerRows.ts'
import { drawInPlace } from './drawInPlace.ts'
import { FeedsManager } from './FeedsManager.ts'
import { getNoEntriesWidget } from './getNoEntriesWidget.ts'
import { getSubHeaderWidget } from './getSubHeaderWidget.ts'
import { isFilledIn, isTable } from './inPlace.ts'
import { drawHead, drawKeptNotice, drawTotal } from './listHeads.ts'
import { placeRows } from './placeRows.ts'
import { chooseColumns, rowWords } from './rowColumns.ts'
import { rowKind } from './rowKind.ts'

/** The rows of a form, one below another. Of a sub-form only those that belong to `parent`. */
export function drawRowList(editor: Editor, formNo: number, until: AbortSignal, parent?: string): Drawn {
  const { details } = editor
  const isOffer = isChoice(editor, formNo)
  const columns = chooseColumns(editor, formNo)
  // Asked again at each refresh, so rows that have come or gone since are noticed.
  const find = () => listedRows(editor, formNo, parent)
  const { draw, entryRows, entries, styles } = rowKind(editor, formNo, columns, find())
  let open: EntryRow | undefined
  const drawNow = (domID: string, until: AbortSignal): HTMLElement =>
    open?.domID === domID ? drawInPlace(editor, formNo, open, until) : draw(domID, until)
  const entryLabel = columns.amount?.label ?? ''
  // `all` is a function because `rows` is declared only further down: placeRows may keep it, but
  // calling it before that line has run would throw.
  const { placed, groups, hasHead } = placeRows(editor, formNo, { entryLabel, all: () => rows.all, draw: drawNow }, until)
  placed.element.dataset.none = text.noMatch
  if (styles) for (const list of groups?.lists ?? [placed.element]) list.classList.add(styles)
  const rows = new FeedsManager((shown) => placed.show(shown.map(({ domID }) => domID)))

  /** A row that its user has filtered out comes back. */
  const bringOutRow = (id: string): HTMLElement | undefined => {
    const row = editor.rows.get(formNo, id)
    if (!row) return undefined
    // First the filter must let the row through, then the placed list can hand out its element.
    rows.bringOut(row.domID)
    return placed.bringOut(row.domID)
  }
  const bringOut = (field: FieldId): Element | null => {
    const row = bringOutRow(readFieldKey(field).domID)
    // A row without a free form, such as one that is entered where it stands, is searched as a
    // whole.
    return row ? bringOutField(row.querySelector('.freeformColumnContainer') ?? row, field) : null
  }
  // Opens a row for entry, or with no argument closes the open one. `open` must be set before
  // refresh and renew, as both rely on it. Renewing the former and the new row turns the one back
  // into a plain row and the other into fields.
  const fillIn = (row?: EntryRow): void => {
    const before = open
    if (before) entryRows.splice(entryRows.indexOf(before), 1)
    if (row) entryRows.push(row)
    open = row
    refresh()
    placed.renew([before, row].flatMap((one) => one?.domID ?? []))
  }

  const element = document.createElement('div')
  const [some, none] = [document.createElement('div'), document.createElement('div')]
  const title = details.getFormDetails(formNo)?.title ?? ''
  // Groups have heads of their own.
  const head = groups ? drawTotal(title) : drawHead(title, hasHead ? '' : entryLabel)
  const refresh = (): void => {
    rows.take(find())
    // The array is emptied and filled in place, since the caller holds the same one. With three
    // rows and one open it gets four items, the open one last. Without `entries` it stays as
    // fillIn left it.
    if (entries) entryRows.splice(0, Infinity, ...rows.all.map(({ domID }) => ({ domID, fields: entries })), ...(open ? [open] : []))
    some.hidden = !rows.all.length
    none.hidden = !some.hidden
    // Counts all rows under `parent`, whatever the filter hides.
    head.count(editor.rows.of(formNo, parent).length)
    groups?.updateSelectionCount()
  }
  refresh()
  const search = getSubHeaderWidget(editor, formNo, rows, placed.element, ({ domID }) => rowWords(editor, formNo, domID, columns), until)
  const scan = isOffer ? filterByMapping(editor, formNo, rows, some, bringOutRow, until)?.element : undefined
  // Where goods are scanned, the band asks for the next code.
  if (scan) search?.search.classList.add('onPaper')
  if (groups) search?.search.append(head.element)
  const notice = isOffer && editor.keptOffers.has(formNo) ? drawKeptNotice() : undefined
  // The search stands in the list only where there is a scan band, which then takes the place
  // above; otherwise the search itself is returned as `above`.
  const parts = [notice, scan && search?.search, search?.inForce, groups ? undefined : head.element, placed.element]
  some.append(...parts.filter((part) => part !== undefined))
  const noEntries = getNoEntriesWidget(editor, formNo)
  none.append(noEntries)
  if (isOffer) {
    const again = Object.assign(document.createElement('button'), { className: 'button', textContent: text.askAgain })
    // Without a row the event concerns the form as a whole.
    again.onclick = () => pressButton(editor, { event: 'open', form: formNo })
    noEntries.append(again)
  }
  element.append(some, none)
  const above = scan ?? search?.search
  // Decided once, by the rows there are at this moment; a later refresh doesn't add or remove the
  // filter.
  const filter = isOffer && rows.all.length ? createFilterOptionsWidget(formNo, rows, until) : undefined
  // `fillIn` is present only for a form filled in among its rows and not as a table, so callers
  // must check for it.
  return {
    element,
    above,
    filter,
    entryRows,
    bringOut,
    bringOutRow,
    refresh,
    ...(isFilledIn(editor, formNo) && !isTable(editor, formNo) && { fillIn }),
  }
}
