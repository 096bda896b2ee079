/** The element that a screen of the component host is placed into. Pages and style sheets know it by these names. */
export function createHostWidget(id: string): HTMLElement {
  const widget = Object.assign(document.createElement('div'), { id, className: 'qvContentPlugin' })
  widget.setAttribute('name', 'qvContentPlugin')
  return widget
}
