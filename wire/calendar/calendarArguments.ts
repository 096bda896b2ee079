import { type FormMetadata, parseTokenizedString } from '../details/formMetadata.ts'
import type { Exchange } from '../exchange.ts'
import { calendarPath } from './calendarRights.ts'

/** The form in which the user says what a calendar or map is to show. It may have no fields. */
export const calendarArguments: Exchange<{ calendar: string }, FormMetadata> = {
  needs: 'proof',
  method: 'GET',
  path: calendarPath,
  parameters: ({ calendar }) => ({ calObjName: calendar, ACTION: 'GET_BROW_DATA_DEF', VIEW_MODE: 'G' }),
  read: (text) => parseTokenizedString(text.trim()),
}
