import { render, type TemplateResult } from 'lit'

/** Says in the element where a component was expected why there is none. */
export function tellInPlace(place: Element, why: TemplateResult): void {
  const box = Object.assign(document.createElement('div'), { className: 'noComponent' })
  render(why, box)
  place.replaceChildren(box)
}
