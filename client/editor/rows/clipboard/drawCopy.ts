import { html, render } from 'lit'
import copy from 'lucide-static/icons/copy.svg?raw'
import { copyText } from '../../../../kit/copyText.ts'
import { icon } from '../../../../kit/icon.ts'
import { onPage } from '../../../../kit/window.ts'
import { ZynAlert } from '../../../core/frame/popups/ZynAlert.ts'
import type { Content } from '../../../core/frame/WallToWallPanel.ts'
import { session } from '../../../core/session.ts'
import type { Editor } from '../../Editor.ts'
import { pressButton } from '../../order/runOrder.ts'
import { text } from '../../texts.ts'
import { copyRows } from './copyRows.ts'
import { readCopied } from './readCopied.ts'

/** A browser, or a page of the server around the record: there people have spreadsheets. */
const hasKeyboard = (): boolean => session.page.callerInterface === 'BROWSER' || session.entryFormComponent

/** One for each record: who has pressed it reads below it that the rows are copied. */
const buttons = new WeakMap<Editor, HTMLElement>()

/** The button that copies what stands on the screen. */
export function drawCopy(editor: Editor): Content {
  if (!hasKeyboard() || !('over' in editor.place)) return null
  const button = buttons.get(editor) ?? makeButton(editor)
  buttons.set(editor, button)
  return button
}

function makeButton(editor: Editor): HTMLElement {
  const element = Object.assign(document.createElement('span'), { className: 'tooltipforCompact' })
  const run = (): unknown => (copyText(copyRows(editor)) ? draw(true) : ZynAlert.showAlert(text.notCopied))
  const draw = (isCopied = false): unknown =>
    render(
      html`<button class="button" id="CopyButtonPanel" aria-label=${text.copyRows} aria-describedby="DisplayPasteMsgForCompact"
          @click=${run} @pointerenter=${() => draw()}>${icon(copy)}</button>
        <span class="tooltiptext" id="DisplayPasteMsgForCompact" role="status">${
          isCopied ? text.copied : html`${text.clickTo}<br>${text.copyHint}<br><b>${text.note}</b> ${text.pasteNote}`
        }</span>`,
      element,
    )
  draw()
  return element
}

/** Takes back what was copied, changed or not. In a field a text is pasted as everywhere, and some pages read the clipboard themselves. */
export function listenToPaste(editor: Editor, page: HTMLElement): void {
  const paste = (event: ClipboardEvent): void => {
    const { target, clipboardData, defaultPrevented } = event
    const isHere = target instanceof Element && page.isConnected && (target === document.body || page.contains(target))
    if (!isHere || defaultPrevented || target.closest('input, select, textarea') || !hasKeyboard()) return
    const pasted = clipboardData?.getData('text/plain') ?? ''
    // A single word was meant for something else.
    if (editor.mode === 'V' || !('over' in editor.place) || !pasted.includes('\t') || onPage('createXML')) return
    event.preventDefault()
    const copied = readCopied(editor, pasted)
    if (copied.kind === 'faulty') void ZynAlert.showAlert([text.notPasted, ...copied.faults.slice(0, mostFaults)].join('\n'))
    else if (copied.xml) pressButton(editor, { event: 'paste', form: editor.formNo, xml: `<Root>${copied.xml}</Root>` })
  }
  document.addEventListener('paste', paste, { signal: editor.left })
}

/** How many faults are told at a time: whoever mends them sees the next ones. */
const mostFaults = 5
