/*
 * Turns what the page's markup hands over into a popup menu for one record of a chain. optionsOf
 * puts an Acted together from the record, the described object and the strings at the end of the
 * arguments, and has recordOptions make the options from it. It drops those already done and, by
 * its title, the link to the chain itself. setMenuOptionPanel then orders the rest and shows them
 * at the given point.
 */
import { html } from 'lit'
import type { LinkedRecord } from '../../../wire/records/linkedRecords.ts'
import { PopupOptions } from '../../core/frame/popups/PopupOptions.ts'
import type { WallToWallPanel } from '../../core/frame/WallToWallPanel.ts'
import type { Acted } from '../../objects/actions/Acted.ts'
import { isDone } from '../../objects/actions/changeOf.ts'
import { performActionOnSelectedFeeds } from '../../objects/actions/performActionOnSelectedFeeds.ts'
import { type RecordOption, recordOptions } from '../../objects/actions/recordOptions.ts'
import { rowForms } from '../actions/rowActions.ts'
import { text } from '../texts.ts'
import type { Described } from './describeObject.ts'
import type { ObjActions } from './pageFunctions.ts'

/** Opens the menu of a record in the chain, where its user has tapped. */
export function setMenuOptionPanel(page: WallToWallPanel, record: LinkedRecord, described: Described, given: ObjActions): void {
  const [, , , x, y, ...ends] = given
  const options = optionsOf(page, record, described, ends)
  // The first option with autoInvoke moves to the top and gets the solid mark; any further one
  // keeps its place and usual look.
  const large = options.find(({ autoInvoke }) => autoInvoke)
  const inOrder = large ? [large, ...options.filter((option) => option !== large)] : options
  const entries = inOrder.map((option) => ({
    text: option.title,
    icon: option === large ? html`<span class="mark square solid">${option.icon()}</span>` : option.icon(),
    style: option === large ? 'auto-invoke' : option.isGrave ? 'bad' : '',
    run: option.run,
  }))
  const menu = new PopupOptions(`${record.title} ${record.id}`, entries, { headed: true })
  menu.element.id = 'slidePopupPanel'
  // The popup is placed by an anchor's rectangle, and a tap has no element: a strip without width,
  // 20 pixels high, stands in for one.
  menu.show(page.left, { getBoundingClientRect: () => new DOMRect(x, y, 0, 20) })
}

/** The same as for the row of a list. How the record has ended, the page says. */
function optionsOf(
  page: WallToWallPanel,
  record: LinkedRecord,
  { entry, details, layout }: Described,
  ends: readonly string[],
): RecordOption[] {
  // Copies, as the columns and values written below come from this one call and mustn't stay in
  // the described object or the record.
  const object = { ...details.object }
  const data: Record<string, string> = { ...record.data }
  for (const [index, end] of (['confirm', 'cancel', 'close'] as const).entries()) {
    // Three strings for each end, so the slices begin at 0, 3 and 6: "cancel" reads ends[3] to
    // ends[5]. Missing strings become empty, and without a column nothing is written to data.
    const [column = '', value = '', columnValue = ''] = ends.slice(3 * index)
    Object.assign(object, { [`${end}Col`]: column, [`${end}Val`]: value })
    if (column) data[column] = columnValue
  }
  const acted: Acted = {
    entry,
    details,
    from: () => page,
    inWords: layout.inWords,
    records: [{ key: `${record.id}:`, keyNames: `${record.keyNames}:`, data }],
  }
  const options = recordOptions(acted, {
    forms: rowForms(details),
    links: ({ showInSidePanel }) => showInSidePanel.trim() === '1',
    // What has changed shows in the chain, which is asked for anew.
    run: (action) => performActionOnSelectedFeeds(acted, action, { done: (_, change) => change !== undefined }),
  })
  // The chain is here already.
  return options.filter((option) => option.title !== text.linkedTransactions && !isDone(option, object, acted.records))
}
