import { plainText } from './plainText.ts'

interface Place {
  from: number
  to: number
}

/** Puts a "mark" around each of the words wherever they stand in the texts of an element. */
export function markWords(inside: Node, words: readonly string[]): void {
  for (const text of textsIn(inside, words)) markText(text, words)
}

/**
 * The same for elements that others draw and keep: nothing in them is touched. Web views that can't mark what they don't own show the
 * words as they are.
 */
export function showWords(inside: Node, words: readonly string[]): void {
  if (!('highlights' in CSS)) return
  const ranges = textsIn(inside, words).flatMap((text) =>
    findPlaces(text.data, words).map(
      ({ from, to }) => new StaticRange({ startContainer: text, startOffset: from, endContainer: text, endOffset: to }),
    ),
  )
  if (ranges.length) CSS.highlights.set('found', new Highlight(...ranges))
  else CSS.highlights.delete('found')
}

function textsIn(inside: Node, words: readonly string[]): Text[] {
  if (!words.length) return []
  const walker = document.createTreeWalker(inside, NodeFilter.SHOW_TEXT)
  const texts: Text[] = []
  while (walker.nextNode()) texts.push(walker.currentNode as Text)
  return texts
}

/** Where the words stand in a text, one after another. */
function findPlaces(whole: string, words: readonly string[]): Place[] {
  const plain = plainText(whole)
  // Some letters become two when they lose their sign: no place in one would be that in the other.
  if (plain.length !== whole.length) return []
  const places = words.flatMap((word) => {
    const from = plain.indexOf(word)
    return from < 0 ? [] : [{ from, to: from + word.length }]
  })
  places.sort((one, other) => one.from - other.from)
  let done = 0
  return places.flatMap(({ from, to }) => {
    if (to <= done) return []
    const place = { from: Math.max(from, done), to }
    done = to
    return [place]
  })
}

function markText(text: Text, words: readonly string[]): void {
  const whole = text.data.normalize('NFC')
  const places = findPlaces(whole, words)
  if (!places.length) return
  let done = 0
  const pieces = places.flatMap(({ from, to }) => {
    const before = whole.slice(done, from)
    done = to
    return [before, Object.assign(document.createElement('mark'), { textContent: whole.slice(from, to) })]
  })
  text.replaceWith(...pieces, whole.slice(done))
}
