import { plainText } from './plainText.ts'

/** Puts a "mark" around each of the words wherever they stand in the texts of an element. */
export function markWords(inside: Node, words: readonly string[]): void {
  if (!words.length) return
  const walker = document.createTreeWalker(inside, NodeFilter.SHOW_TEXT)
  const texts: Text[] = []
  while (walker.nextNode()) texts.push(walker.currentNode as Text)
  for (const text of texts) markText(text, words)
}

function markText(text: Text, words: readonly string[]): void {
  const whole = text.data.normalize('NFC')
  const plain = plainText(whole)
  // Some letters become two when they lose their sign: no place in one would be that in the other.
  if (plain.length !== whole.length) return
  const places = words.flatMap((word) => {
    const from = plain.indexOf(word)
    return from < 0 ? [] : [{ from, to: from + word.length }]
  })
  if (!places.length) return
  places.sort((one, other) => one.from - other.from)
  const pieces: (string | Element)[] = []
  let done = 0
  for (const { from, to } of places) {
    if (to <= done) continue
    const start = Math.max(from, done)
    pieces.push(whole.slice(done, start), Object.assign(document.createElement('mark'), { textContent: whole.slice(start, to) }))
    done = to
  }
  text.replaceWith(...pieces, whole.slice(done))
}
