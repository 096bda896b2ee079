/*
 * Builds a popup around the given content, adds the style names for its size and shows it, all
 * within `logged`. Its error handler tells the user what failed, so callers must reckon with
 * undefined instead of a popup.
 */
import { logged } from '../../../../kit/log.ts'
import { text } from '../../texts.ts'
import type { Content } from '../WallToWallPanel.ts'
import { ZynAlert } from './ZynAlert.ts'
import { ZynPopupPanel } from './ZynPopupPanel.ts'

/** A transaction over the page, nearly as large as the window. */
export const ZynPopupContainer = {
  openWidget(content: Content, until?: AbortSignal): ZynPopupPanel | undefined {
    const open = (): ZynPopupPanel => {
      // True gives the popup its "x", and thereby also keeps a tap beside it from closing it.
      const popup = new ZynPopupPanel(true)
      popup.element.classList.add('tncWrapPopup')
      popup.container.classList.add('tnc-bubblebox')
      popup.addWidget(content)
      popup.show(until)
      return popup
    }
    return logged('ZynPopupContainer', 'openWidget', open, (error) => void ZynAlert.showAlert(`${text.transactionFailed}\n[${error}]`))
  },
}
