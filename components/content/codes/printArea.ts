/** Prints a part of the page alone. */
export function printArea(area: Element): void {
  const sheet = Object.assign(document.createElement('div'), { className: 'printSheet' })
  sheet.append(area.cloneNode(true))
  document.body.append(sheet)
  addEventListener('afterprint', () => sheet.remove(), { once: true })
  print()
}
