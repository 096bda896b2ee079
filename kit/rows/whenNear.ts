/** Runs `draw` again and again while the element is in the document and near what can be seen; `within` is what scrolls, if not the window. */
export function whenNear(element: Element, draw: () => void, until: AbortSignal, within?: Element): void {
  // By then the element has its place: page scripts put what they get into frames of their own.
  queueMicrotask(() => until.aborted || watch(element, draw, until, within ?? element.ownerDocument))
}

function watch(element: Element, draw: () => void, until: AbortSignal, root: Element | Document): void {
  const observer = new IntersectionObserver(
    (changes) => {
      // A busy page hears of several at once.
      if (!changes.at(-1)?.isIntersecting) return
      draw()
      if (until.aborted) return
      // An observer tells of changes only, and what is left may still be near.
      observer.unobserve(element)
      if (element.isConnected) observer.observe(element)
      else observer.disconnect()
    },
    { root, rootMargin: '1000px' },
  )
  observer.observe(element)
  until.addEventListener('abort', () => observer.disconnect(), { once: true })
}
