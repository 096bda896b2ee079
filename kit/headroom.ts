interface Manner {
  /** Smaller movements count as none, in pixels. */
  tolerance: number
  /** Up to here the header always shows. */
  offset: number
  until: AbortSignal
}

/** Hides a header while the user scrolls down one of the scrollers, and brings it back as soon as he scrolls up. */
export function applyHeadRoomEffect(
  header: HTMLElement,
  scrollers: readonly (Element | Document)[],
  { tolerance, offset, until }: Manner,
): void {
  const show = (shown: boolean): void => {
    header.classList.toggle('slideDown', shown)
    header.classList.toggle('slideUp', !shown)
  }
  header.classList.add('animated')
  header.addEventListener('focusin', () => show(true), { signal: until })

  for (const scroller of scrollers) {
    const from = scroller instanceof Document ? (scroller.scrollingElement ?? scroller.documentElement) : scroller
    // A list that bounces at its ends goes beyond them.
    const position = (): number => Math.max(0, Math.min(from.scrollTop, from.scrollHeight - from.clientHeight))
    let last = position()
    const follow = (): void => {
      if (!header.isConnected) return // a covered page comes back as it was
      const now = position()
      const moved = now - last
      // Before the user has scrolled past its place, a hidden header leaves a gap.
      if (now <= Math.max(offset, header.offsetHeight)) show(true)
      else if (Math.abs(moved) <= tolerance) return
      else if (!header.matches(':focus-within')) show(moved < 0)
      last = now
    }
    scroller.addEventListener('scroll', follow, { passive: true, signal: until })
  }
}
