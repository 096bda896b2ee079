const known = new WeakSet<Element>()

interface Fold {
  box: Element
  head: HTMLElement
}

/**
 * Elements of a class whose headings open and close what stands below them: all closed at first, one open at a time. `speed` in
 * milliseconds.
 */
export function makeAccordion(page: Element, className: string, headings: string, speed: number): void {
  const folds = [...page.getElementsByClassName(className)].flatMap((box): Fold[] => {
    const head = box.querySelector<HTMLElement>(headings)
    return head ? [{ box, head }] : []
  })
  for (const fold of folds) {
    const { box, head } = fold
    if (known.has(box)) continue
    known.add(box)
    Object.assign(head, { role: 'button', tabIndex: 0 })
    setOpen(fold, false)
    // On the box, for the heading's own click may only now be asking for what it opens.
    box.addEventListener('click', ({ target }) => {
      if (!head.contains(target as Node)) return
      const isOpen = head.ariaExpanded === 'true'
      for (const other of folds) if (!other.box.contains(box)) setOpen(other, false)
      setOpen(fold, !isOpen, speed)
    })
    head.addEventListener('keydown', (event) => {
      if (event.key !== 'Enter' && event.key !== ' ') return
      event.preventDefault() // a blank would scroll the page
      head.click()
    })
  }
}

function setOpen({ box, head }: Fold, isOpen: boolean, speed = 0): void {
  head.ariaExpanded = String(isOpen)
  for (const part of box.children) {
    if (part.contains(head) || !(part instanceof HTMLElement)) continue
    part.hidden = !isOpen
    if (isOpen && speed && !matchMedia('(prefers-reduced-motion: reduce)').matches)
      part.animate({ opacity: [0, 1], transform: ['translateY(-8px)', 'none'] }, { duration: speed, easing: 'ease-out' })
  }
}
