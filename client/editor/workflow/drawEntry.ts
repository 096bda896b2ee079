/*
 * Builds the row for one entry of the inbox: a touch entry for the tap, inside a frame that
 * carries the swipe. Nothing is opened or signed here; `open` and `sign` come from the caller, and
 * each swipe button only passes on its status.
 */
import { html } from 'lit'
import check from 'lucide-static/icons/check.svg?raw'
import x from 'lucide-static/icons/x.svg?raw'
import { icon } from '../../../kit/icon.ts'
import type { SignStatus, WorkflowEntry } from '../../../wire/workflow/inbox.ts'
import { closeStrips, listenToRow } from '../../core/frame/gestures/rowGestures.ts'
import type { SwipeAction } from '../../core/frame/gestures/swipeStrips.ts'
import { ZynTouchEntry } from '../../core/frame/gestures/ZynTouchEntry.ts'
import { objectMark } from '../../feeds/menus/entryMark.ts'
import { text } from '../texts.ts'
import { isUnclear } from './pendingWorkflows.ts'

interface Manner {
  open(): void
  sign(status: SignStatus): void
}

/** The ways to sign, in the order in which a swipe brings them out. */
const ways = [
  { status: 'S', text: text.approve, drawing: check, color: 'var(--success)' },
  { status: 'K', text: text.noted, drawing: check, color: 'var(--success)' },
  { status: 'R', text: text.reject, drawing: x, color: 'var(--danger)' },
] as const

/** A line of the inbox. A tap opens it, a swipe to the left brings out the ways to sign. */
export function drawEntry(entry: WorkflowEntry, { open, sign }: Manner): HTMLElement {
  const { obj_name, ref_id, create_date, title, image } = entry
  const unclear = isUnclear(entry)
  const words = html`${objectMark(title || entry.ref_ser, image)}
    <span><strong>${entry.text}</strong><small>${ref_id} · ${create_date}${unclear ? html` · <em>${text.notKnownYet}</em>` : null}</small></span>`
  const { element } = new ZynTouchEntry(words, open)
  element.classList.add('row')
  element.setAttribute('objName', obj_name)

  // Each button closes the strips before it signs, so the row is back in its place whatever `sign`
  // then shows.
  const toButton = ({ status, text, drawing, color }: (typeof ways)[number]): SwipeAction => ({
    text,
    icon: icon(drawing),
    color,
    run() {
      closeStrips()
      sign(status)
    },
  })
  // An entry that was signed without an answer gets no buttons, so it can't be signed twice from
  // here. Otherwise those remain that `entry.actions` allows, in the order of `ways`: with S and R
  // set, approve and then reject.
  const right = ways.filter(({ status }) => !unclear && entry.actions[status]).map(toButton)
  const frame = Object.assign(document.createElement('div'), { className: 'swipeHorPnl' })
  frame.append(element)
  listenToRow(frame, { onLongPress: open, actions: () => ({ left: [], right }), onlyOpens: true })
  return frame
}
