import { ZynAlert } from '../../../client/core/frame/popups/ZynAlert.ts'
import { text } from '../../../client/core/texts.ts'
import { shared } from '../../../kit/shared.ts'

/** The code of a plugin can't be had, mostly for want of a network. */
export const tellMissing = shared(() => ZynAlert.showAlert(text.notLoaded))
