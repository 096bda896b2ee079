import { type FormMetadata, parseTokenizedString } from '../details/formMetadata.ts'
import type { Exchange } from '../exchange.ts'
import { readListXml } from '../xmlReply.ts'
import { calendarPath } from './calendarRights.ts'

/** The form in which the user says what a calendar or map is to show. It may have no fields. */
export const calendarArguments: Exchange<{ calendar: string }, FormMetadata> = {
  needs: 'proof',
  method: 'GET',
  path: calendarPath,
  mayLack: true,
  parameters: ({ calendar }) => ({ calObjName: calendar, ACTION: 'GET_BROW_DATA_DEF', VIEW_MODE: 'G' }),
  read(text) {
    const layout = parseTokenizedString(text.trim())
    // A reply without fields may have nothing else in it, either.
    if (!Object.values(layout).some((all) => all.length)) readListXml(text, 'field')
    return layout
  },
}
