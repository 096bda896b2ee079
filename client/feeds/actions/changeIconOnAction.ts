import type { ChangedColumn } from '../../../wire/records/serviceHandler.ts'

/** By the column that an action has set. */
const flags: Record<string, string> = { CONFIRM_COL: 'confirmFlag', CANCEL_COL: 'cancelFlag', IN_WF_COL: 'inWfFlag' }

/** The flag that a row's markup may have for its state. It keeps the name by which it is found. */
export function changeIconOnAction(row: Element, { column, value }: ChangedColumn): void {
  const flag = row.querySelector('.unConfirmedFlag')
  flag?.classList.remove(...Object.values(flags))
  const name = flags[column.toUpperCase()]
  if (name && value) flag?.classList.add(name)
}
