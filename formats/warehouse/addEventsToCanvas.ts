/** What the pointer needs to know of a drawn warehouse. */
interface Told {
  readonly canvas: SVGSVGElement
  readonly toolTips: Readonly<Record<string, string>>
  readonly toolTip?: { hide(): void }
  block(place: readonly [column: number, row: number]): Element | undefined
  getLocationCord(x: number, y: number): number[]
  setToolTip(x: number, y: number, content: string): void
}

/** A touch that goes farther isn't meant for the place where it began, in pixels. */
const tapReach = 30

/** Whoever points at a place, taps it or comes there by keys reads what the server tells of it. */
export function addEventsToCanvas(map: Told): void {
  const { canvas } = map

  const placeAt = ({ clientX, clientY }: { clientX: number; clientY: number }): number[] => {
    const { left, top, width } = canvas.getBoundingClientRect()
    const scale = canvas.viewBox.baseVal.width / width
    return map.getLocationCord((clientX - left) * scale, (clientY - top) * scale)
  }
  const tell = ([column = -1, row = -1]: readonly number[], { pageX, pageY }: { pageX: number; pageY: number }): void => {
    const markup = map.toolTips[`${column},${row}`]
    if (markup === undefined) return
    canvas.querySelector('.open')?.classList.remove('open')
    map.setToolTip(pageX, pageY, `<div class="info-container">${markup}</div>`)
    map.block([column, row])?.classList.add('open')
  }

  canvas.addEventListener('mousemove', (event) => {
    const place = placeAt(event)
    if (place.length < 2) map.toolTip?.hide()
    else tell(place, event)
  })
  canvas.addEventListener('mouseleave', () => map.toolTip?.hide())
  canvas.addEventListener('focusin', ({ target }) => {
    const block = target as SVGElement
    if (!block.matches(':focus-visible')) return
    const { right, top } = block.getBoundingClientRect()
    tell(block.getAttribute('data-loc-code')?.split(',').map(Number) ?? [], { pageX: right + scrollX, pageY: top + scrollY })
  })

  let start: { place: number[]; at: Touch } | undefined
  const begin = ({ touches: [at] }: TouchEvent): void => {
    map.toolTip?.hide()
    start = at && { place: placeAt(at), at }
  }
  const end = (event: TouchEvent): void => {
    const [last] = event.changedTouches
    if (start && last && Math.max(Math.abs(last.pageX - start.at.pageX), Math.abs(last.pageY - start.at.pageY)) <= tapReach) {
      // Else the browser makes a click of it, and moves the pointer there.
      event.preventDefault()
      tell(start.place, last)
    }
    start = undefined
  }
  canvas.addEventListener('touchstart', begin, { passive: true })
  canvas.addEventListener('touchend', end)
}
