/** Says in the element where a component was expected why there is none. */
export function tellInPlace(place: Element, sentence: string): void {
  place.replaceChildren(Object.assign(document.createElement('p'), { className: 'empty', role: 'alert', textContent: sentence }))
}
