import { type Direction, listenToPageSwipes } from '../../core/frame/gestures/SwipeNavigate.ts'
import { PrevNextPager } from '../../core/frame/lists/PrevNextPager.ts'
import type { Content } from '../../core/frame/WallToWallPanel.ts'
import type { Editor } from '../Editor.ts'
import { pressButton } from '../order/runOrder.ts'
import { listedRows } from '../rows/choice/offerRows.ts'

/** The rows of the list from which the open one comes, and its place there. A new row has none yet. */
function listAround(editor: Editor): { all: string[]; index: number } | undefined {
  const { place, details, subFormRows } = editor
  if (place.kind !== 'form' || !place.before || place.before.isNew || !details.hasSeveralRows(place.formNo)) return undefined
  const all = listedRows(editor, place.formNo, subFormRows.parentIn(place.formNo, place)).map(({ domID }) => domID)
  const index = all.indexOf(place.domID)
  return index < 0 || all.length < 2 ? undefined : { all, index }
}

const openRow = (editor: Editor, row: string): void => pressButton(editor, { event: 'open', form: editor.formNo, row })

/** Leads from an open row to those before and behind it, without a way over their list. */
export function drawPager(editor: Editor): Content {
  const list = listAround(editor)
  return list
    ? PrevNextPager({ place: list.index + 1, count: list.all.length, go: (place) => openRow(editor, list.all[place - 1]!) })
    : null
}

/** The same for a finger that comes from the edge of the screen. */
export function swipeToNeighbours(editor: Editor, page: HTMLElement, until: AbortSignal): void {
  const find = (direction: Direction): string | undefined => {
    const list = listAround(editor)
    return list?.all[list.index + (direction === 'LEFT' ? 1 : -1)]
  }
  const go = (direction: Direction): void => {
    const row = find(direction)
    if (row !== undefined) openRow(editor, row)
  }
  listenToPageSwipes(page, { leads: (direction) => find(direction) !== undefined, go }, until)
}
