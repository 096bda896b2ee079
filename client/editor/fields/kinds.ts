import type { FieldKind } from './FieldKind.ts'
import { argumentType } from './kinds/argumentType.ts'
import { chkBox } from './kinds/chkBox.ts'
import { contact } from './kinds/contact.ts'
import { dateBox } from './kinds/dateBox.ts'
import { discount } from './kinds/discount.ts'
import { listBox } from './kinds/listBox.ts'
import { multiInput } from './kinds/multiInput.ts'
import { numTxtBox } from './kinds/numTxtBox.ts'
import { percentage } from './kinds/percentage.ts'
import { radioButton } from './kinds/radioButton.ts'
import { rating } from './kinds/rating.ts'
import { txtArea } from './kinds/txtArea.ts'
import { txtBox } from './kinds/txtBox.ts'

/** A kind that has no input of its own yet: its value can be read and typed. */
const plain = (name: string, fits: FieldKind['fits']): FieldKind => ({ ...txtBox, name, fits })

/** All ways to show and enter a value. What stands first wins. */
export const kinds: readonly FieldKind[] = [
  ...[argumentType, chkBox, radioButton, listBox, percentage, discount, rating, multiInput, contact, dateBox, numTxtBox, txtArea],
  plain('map', ({ format }) => format === '[xmltype]'),
  plain('bipolarMap', ({ format }) => format === '[bipolarMap]'),
  plain('camera', ({ format }) => format === '[camera]'),
  plain('scanTxtBox', ({ editStyle }) => editStyle === 'scan'),
  plain('popField', ({ lookup }) => lookup !== undefined),
  txtBox,
]
