/** Markup of the server as plain words. */
export function wordsOf(markup: string): string {
  // Nothing runs in there, and only the text gets out.
  const { body } = new DOMParser().parseFromString(markup, 'text/html')
  for (const script of body.querySelectorAll('script, style')) script.remove()
  for (const element of body.querySelectorAll('*')) element.append(' ')
  return body.textContent.replace(/\s+/g, ' ').trim()
}
