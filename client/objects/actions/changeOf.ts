import { columnValue } from '../../../kit/texts/columnOf.ts'
import type { ActionInfoBean } from '../../../wire/details/ActionInfoBean.ts'
import type { ChangedColumn } from '../../../wire/records/serviceHandler.ts'
import type { ObjDetails } from '../details/ObjDetails.ts'
import type { ActedRecord } from './Acted.ts'

type ObjectValues = ObjDetails['object']
/** What actions of these names set where the reply names no column. */
const knownChanges: Record<string, (object: ObjectValues) => ChangedColumn> = {
  Confirm: ({ confirmCol, confirmVal }) => ({ column: confirmCol, value: confirmVal }),
  Cancel: ({ cancelCol, cancelVal }) => ({ column: cancelCol, value: cancelVal }),
  Close: ({ closeCol, closeVal }) => ({ column: closeCol, value: closeVal }),
}
const isWhole = ({ column, value }: ChangedColumn): boolean => column.trim() !== '' && value.trim() !== ''

/** Other handlers set no column: they print a record, or make another like it. */
const setsColumn = ({ serviceHandler }: ActionInfoBean): boolean => serviceHandler.trim() === '2'

/** What an action has changed in a record. */
export function changeOf(action: ActionInfoBean, object: ObjectValues, changed?: ChangedColumn): ChangedColumn | undefined {
  if (!changed || !setsColumn(action)) return undefined
  const change = isWhole(changed) ? changed : knownChanges[action.title]?.(object)
  return change && isWhole(change) ? change : undefined
}

/** Every one of the records is already as the action would leave it. */
export const isDone = (
  { title }: Pick<ActionInfoBean, 'title'>,
  object: ObjectValues,
  records: readonly Pick<ActedRecord, 'data'>[],
): boolean => {
  const change = knownChanges[title]?.(object)
  return (
    change !== undefined && isWhole(change) && records.every(({ data }) => columnValue(data, change.column)?.trim() === change.value.trim())
  )
}
