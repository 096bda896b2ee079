const drawn = new Map<string, Node>()

/** One of lucide's drawings: `import eye from 'lucide-static/icons/eye.svg?raw'`, then `icon(eye)`. Decoration: the words beside it say the same. */
export function icon(drawing: string): Node {
  let known = drawn.get(drawing)
  if (!known) {
    const element = new DOMParser().parseFromString(drawing, 'image/svg+xml').documentElement
    element.setAttribute('class', 'icon')
    element.setAttribute('aria-hidden', 'true')
    known = element
    drawn.set(drawing, known)
  }
  return document.importNode(known, true)
}
