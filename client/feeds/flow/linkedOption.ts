/*
 * Builds the menu option that leads from a record to the screen of its linked records, or gives
 * undefined where a mode is set or that screen can't be opened.
 */
import waypoints from 'lucide-static/icons/waypoints.svg?raw'
import { icon } from '../../../kit/icon.ts'
import { canOpen, openScreen } from '../../core/screens.ts'
import type { Acted } from '../../objects/actions/Acted.ts'
import type { RecordOption } from '../../objects/actions/recordOptions.ts'
import { getRowText } from '../../objects/titles/rowText.ts'
import { text } from '../texts.ts'

/** For the row of a list. Only the server knows whether the record stands alone. */
export function linkedOption(acted: Acted): RecordOption | undefined {
  const { entry: object, records, mode, from } = acted
  if (mode || !canOpen('linkedRecords')) return undefined
  return {
    title: text.linkedTransactions,
    icon: () => icon(waypoints),
    forSeveral: false,
    isGrave: false,
    // Without a record the press does nothing; from() is called at the press, not when the menu is
    // built.
    run: () => records[0] && openScreen('linkedRecords', { object, key: records[0].key, title: getRowText(acted, records[0]) }, from()),
  }
}
