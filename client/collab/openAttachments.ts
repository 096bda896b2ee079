import { ZynPopupPanel } from '../core/frame/ZynPopupPanel.ts'
import { text } from './texts.ts'

/** A popup over the page with the attachments of one record; `view` shows them. */
export function openAttachments(record: string, view: Node, until?: AbortSignal, closed = (): void => {}): void {
  const popup = new ZynPopupPanel(true)
  popup.element.classList.add('attachPopupWindow')
  popup.container.classList.add('attachContentInsidePopup')
  const title = `${text.attachments} : ${record.trim()}`
  popup.element.ariaLabel = title
  popup.addWidget(
    Object.assign(document.createElement('h2'), { id: 'attachPopupTitle', className: 'attachPopupTitle', textContent: title }),
  )
  popup.addWidget(view)
  const open = new AbortController()
  popup.dismiss = () => {
    popup.hide()
    open.abort()
    closed()
  }
  until?.addEventListener('abort', closed, { signal: open.signal })
  popup.show(until)
}
