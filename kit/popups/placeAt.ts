/** Under the button or above it, in parts of the window, so that the menu stays in sight when the device is turned. */
export function placeAt(button: Pick<Element, 'getBoundingClientRect'>): string {
  const { top, right, bottom, left } = button.getBoundingClientRect()
  const { clientWidth: width, clientHeight: height } = document.documentElement
  const part = (length: number, of: number): string => `${Math.max(0, (100 * length) / of)}%`
  const vertical = bottom < height / 2 ? [part(bottom, height), 'auto'] : ['auto', part(height - top, height)]
  const horizontal = right > width / 2 ? [part(width - right, width), 'auto'] : ['auto', part(left, width)]
  return [vertical[0], horizontal[0], vertical[1], horizontal[1]].join(' ')
}
