/** Whether light letters are easier to read on a colour, in whichever of its ways it is written. */
export function isDark(colour: string): boolean {
  const drawing = Object.assign(document.createElement('canvas'), { width: 1, height: 1 }).getContext('2d')
  if (!drawing) return false
  // What can't be read leaves the colour of before; what can be seen through lies on a light card.
  for (const one of ['white', colour]) {
    drawing.fillStyle = one
    drawing.fillRect(0, 0, 1, 1)
  }
  const [red = 0, green = 0, blue = 0] = [...drawing.getImageData(0, 0, 1, 1).data].map((part) => (part / 255) ** 2.2)
  return 0.2126 * red + 0.7152 * green + 0.0722 * blue < 0.18
}
