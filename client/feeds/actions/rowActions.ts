import type { ActionInfoBean } from '../../../wire/details/ActionInfoBean.ts'
import type { ChangedColumn } from '../../../wire/records/serviceHandler.ts'
import type { Side } from '../../core/frame/FeedSwipeHandler.ts'
import { ZynAlert } from '../../core/frame/ZynAlert.ts'
import { canPerform } from '../../objects/actions/performAction.ts'
import type { ObjDetails } from '../../objects/details/ObjDetails.ts'

/** What can be done with the rows of a feed; form 99 stands for the whole record. */
export const rowActions = (details: ObjDetails): ActionInfoBean[] =>
  [details.object.feedForm || '1', '99'].flatMap((form) => details.getActionInfoBeans(form)).filter(canPerform)

/** The actions on the swipe strips of each row, in their order. */
export function setSwipePosition(actions: readonly ActionInfoBean[]): Record<Side, ActionInfoBean[]> {
  const placed = actions.flatMap((action) => {
    const place = action.swipePosition.trim()
    if (!place || place === 'null') return []
    if (/^[-+]?\d+$/.test(place)) return [{ action, place: Number(place) }]
    void ZynAlert.showAlert(`Exception while parsing : ${place} (${action.title})`)
    return []
  })
  placed.sort((one, other) => one.place - other.place)
  const on = (isThere: (place: number) => boolean) => placed.filter(({ place }) => isThere(place)).map(({ action }) => action)
  return { left: on((place) => place < 0), right: on((place) => place > 0) }
}

type ObjectValues = ObjDetails['object']
/** What these three set where the reply names no column. */
const knownChanges: Record<string, (object: ObjectValues) => ChangedColumn> = {
  Confirm: ({ confirmCol, confirmVal }) => ({ column: confirmCol, value: confirmVal }),
  Cancel: ({ cancelCol, cancelVal }) => ({ column: cancelCol, value: cancelVal }),
  Close: ({ closeCol, closeVal }) => ({ column: closeCol, value: closeVal }),
}
const isWhole = ({ column, value }: ChangedColumn): boolean => column.trim() !== '' && value.trim() !== ''

/** Other handlers do something with the record, such as printing it, and leave it as it is. */
export const changesRecord = ({ serviceHandler }: ActionInfoBean): boolean => serviceHandler.trim() === '2'

/** What an action has changed in a row. */
export function changeOf(action: ActionInfoBean, object: ObjectValues, changed?: ChangedColumn): ChangedColumn | undefined {
  if (!changed || !changesRecord(action)) return undefined
  const change = isWhole(changed) ? changed : knownChanges[action.title]?.(object)
  return change && isWhole(change) ? change : undefined
}

/** Every one of the records is already as the action would leave it. */
export const isDone = ({ title }: ActionInfoBean, object: ObjectValues, records: readonly Readonly<Record<string, string>>[]): boolean => {
  const change = knownChanges[title]?.(object)
  return change !== undefined && isWhole(change) && records.every((record) => record[change.column]?.trim() === change.value.trim())
}
