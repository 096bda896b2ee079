import { ZynAlert } from '../../core/frame/popups/ZynAlert.ts'
import { text } from '../texts.ts'

/** Asks the user about something of which the server only warns. */
export const goesOnAnyway = (warning: string): Promise<boolean> => ZynAlert.confirm(`${text.goOnAnyway}\n${warning}`, text.goOn, text.check)
