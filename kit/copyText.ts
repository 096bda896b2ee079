/** Puts a text on the clipboard while its user presses something. The browser's own way to do so wants a secure page. */
export function copyText(text: string): boolean {
  const focused = document.activeElement
  const box = Object.assign(document.createElement('textarea'), { value: text, readOnly: true })
  box.style.cssText = 'position: fixed; top: 0; opacity: 0'
  document.body.append(box)
  box.select()
  const isDone = document.execCommand('copy')
  box.remove()
  if (focused instanceof HTMLElement) focused.focus({ preventScroll: true })
  return isDone
}
