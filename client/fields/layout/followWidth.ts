/** By the width that a form has. */
const columns = [
  { from: 1024, className: 'freeFormContentThreeColumn' },
  { from: 640, className: 'freeFormContentTwoColumn' },
  { from: 0, className: 'freeFormContentOneColumn' },
]
const classNames = columns.map(({ className }) => className)

function fitColumns(form: HTMLElement): void {
  // The details of a tax are few and long.
  const possible = form.id === 'TaxDetailsFlowPnl' ? columns.slice(1) : columns
  const { className } = possible.find(({ from }) => form.offsetWidth >= from)!
  if (form.classList.contains(className)) return
  form.classList.remove(...classNames)
  form.classList.add(className, 'freeformColumnContainer')
  resizeMainContentPanelForGrpBox(form, className)
}

/** A form has as many columns as there is room for, also when the device is turned or the menu beside it goes. */
export function followWidth(form: HTMLElement, until: AbortSignal): void {
  // As wide as the form and never higher: more columns must not look like another change.
  const ruler = document.createElement('div')
  const watch = new ResizeObserver(() => ruler.offsetWidth && fitColumns(form)) // a page that is covered has no width
  form.prepend(ruler)
  watch.observe(ruler)
  until.addEventListener('abort', () => watch.disconnect(), { once: true })
}

/** One, two or three columns, by the width that the open form has. */
export function resizeMainContentPanel({ place }: { place: { element?: HTMLElement } }): void {
  if (place.element) fitColumns(place.element)
}

/** Gives all group contents within an element the class of their columns. */
export function resizeMainContentPanelForGrpBox(element: Element, className: string): void {
  const contents = ['grpBoxfreeFormContents', ...classNames.toReversed()].map((name) => [...element.getElementsByClassName(name)])
  for (const content of contents.find(({ length }) => length) ?? []) content.className = `${className} groupContainer`
}
