import { html, type TemplateResult } from 'lit'
import house from 'lucide-static/icons/house.svg?raw'
import store from 'lucide-static/icons/store.svg?raw'
import { icon } from '../../../kit/icon.ts'
import { showPicture } from '../../../kit/popups/showPicture.ts'
import type { PlaceRecord } from '../../../wire/fieldForce/places.ts'
import { belowServer } from '../../host/serverAddress.ts'

type Marks = WeakMap<PlaceRecord, { imgUrl: string; entityType: string; mark: HTMLElement }>
/** An open place has its mark twice: in the list and above its form. */
const marksOf: Record<'list' | 'form', Marks> = { list: new WeakMap(), form: new WeakMap() }

/** The picture of whose place it is; without one, a house or a shop. */
export function drawPlaceMark(place: PlaceRecord, isOpen: boolean, where: keyof typeof marksOf = 'list'): TemplateResult {
  const { imgUrl, entityType } = place
  const marks = marksOf[where]
  let known = marks.get(place)
  if (known?.imgUrl !== imgUrl || known.entityType !== entityType) {
    known = { imgUrl, entityType, mark: Object.assign(document.createElement('span'), { className: 'mark' }) }
    marks.set(place, known)
    showPicture(known.mark, icon(entityType === 'H' ? house : store), imgUrl ? belowServer(imgUrl) : '')
  }
  known.mark.classList.toggle('solid', isOpen)
  return html`${known.mark}`
}
