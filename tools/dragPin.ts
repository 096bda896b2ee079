/** For tests: drags the pin of a map so many pixels to the right. */
export async function dragPin(pin: HTMLElement, far: number): Promise<void> {
  const { left, top } = pin.getBoundingClientRect()
  const at = (by: number): MouseEventInit => ({ bubbles: true, clientX: left + 20 + by, clientY: top + 20 })
  pin.dispatchEvent(new MouseEvent('mousedown', at(0)))
  for (const by of [far / 2, far]) document.body.dispatchEvent(new MouseEvent('mousemove', at(by)))
  await new Promise(requestAnimationFrame)
  document.body.dispatchEvent(new MouseEvent('mouseup', at(far)))
}
