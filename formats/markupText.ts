import { render, type TemplateResult } from 'lit'

/** A drawing as text, for pages that place it themselves. What it does must stand in its attributes: `onclick`, not `@click`. */
export function markupText(drawing: TemplateResult): string {
  const element = document.createElement('div')
  render(drawing, element)
  // The template's own marks.
  const marks = document.createTreeWalker(element, NodeFilter.SHOW_COMMENT)
  const found: Node[] = []
  while (marks.nextNode()) found.push(marks.currentNode)
  for (const mark of found) mark.parentNode?.removeChild(mark)
  return element.innerHTML
}
