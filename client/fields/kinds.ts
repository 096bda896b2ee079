import type { Descriptor } from './Descriptor.ts'
import type { FieldKind } from './FieldKind.ts'
import { answers } from './kinds/answers.ts'
import { argumentType } from './kinds/argumentType.ts'
import { chkBox } from './kinds/chkBox.ts'
import { contact } from './kinds/contact.ts'
import { customRows } from './kinds/customRows.ts'
import { dateBox } from './kinds/dateBox.ts'
import { dateRange } from './kinds/dateRange.ts'
import { discount } from './kinds/discount.ts'
import { listBox } from './kinds/listBox.ts'
import { lookupBox } from './kinds/lookupBox.ts'
import { multiInput } from './kinds/multiInput.ts'
import { numTxtBox } from './kinds/numTxtBox.ts'
import { orderStatus } from './kinds/orderStatus.ts'
import { percentage } from './kinds/percentage.ts'
import { radioButton } from './kinds/radioButton.ts'
import { rating } from './kinds/rating.ts'
import { scanTxtBox } from './kinds/scanTxtBox.ts'
import { txtArea } from './kinds/txtArea.ts'
import { txtBox } from './kinds/txtBox.ts'
import { upload } from './kinds/upload.ts'
import { addChecks } from './values/checkField.ts'

/** All ways to show and enter a value. What stands first wins. */
const kinds: readonly FieldKind[] = [
  argumentType,
  dateRange,
  customRows,
  answers,
  chkBox,
  orderStatus,
  radioButton,
  multiInput,
  listBox,
  percentage,
  discount,
  rating,
  contact,
  dateBox,
  upload,
  scanTxtBox,
  numTxtBox,
  txtArea,
  lookupBox,
  txtBox,
]
addChecks(kinds)

const added: FieldKind[] = []
/** Lists ask for the kind of a field with each of their values. */
let known = new WeakMap<Descriptor, FieldKind>()
/** For kinds from rooms above this one. They are asked first, because the last kind of this room fits every field. */
export function addKinds(more: readonly FieldKind[]): void {
  added.push(...more)
  known = new WeakMap()
  addChecks(more)
}

export function kindOf(field: Descriptor): FieldKind {
  const kind = known.get(field) ?? [...added, ...kinds].find((one) => one.fits(field))!
  known.set(field, kind)
  return kind
}
