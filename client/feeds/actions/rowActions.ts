import type { ActionInfoBean } from '../../../wire/details/ActionInfoBean.ts'
import type { Side } from '../../core/frame/gestures/FeedSwipeHandler.ts'
import { ZynAlert } from '../../core/frame/popups/ZynAlert.ts'
import { canPerform } from '../../objects/actions/performAction.ts'
import type { ObjDetails } from '../../objects/details/ObjDetails.ts'

/** What can be done with the rows of a feed stands on these forms; "99" is the whole record. */
export const rowForms = ({ object }: ObjDetails): string[] => [object.feedForm || '1', '99']

/** The actions on the swipe strips of each row, in their order. */
export function setSwipePosition(details: ObjDetails): Record<Side, ActionInfoBean[]> {
  const actions = rowForms(details).flatMap((form) => details.getActionInfoBeans(form))
  const placed = actions.filter(canPerform).flatMap((action) => {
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
