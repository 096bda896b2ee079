import type { FeedRecord } from './FeedRecord.ts'

/** A slow phone draws so many rows in a frame or two. */
const together = 10
/** Between two looks at what has been found by now, in milliseconds. */
const pause = 200

interface Manner {
  /** Asked for again and again: further rows may come meanwhile. */
  rows(): readonly FeedRecord[]
  draw(rows: readonly FeedRecord[]): Promise<readonly HTMLElement[]>
  /** False as soon as nobody searches any more. */
  isWanted(): boolean
  /** Called whenever the words of further rows are known. */
  read(): void
}

/** Only rows near the screen are drawn: has the others say what they would show, a few at a time, so that nobody's typing waits for it. */
export async function readShownWords({ rows, draw, isWanted, read }: Manner): Promise<void> {
  const nextRows = (): FeedRecord[] =>
    isWanted()
      ? rows()
          .filter(({ shownWords }) => shownWords === undefined)
          .slice(0, together)
      : []
  let [told, isNews] = [performance.now(), false]
  for (let some = nextRows(); some.length; some = nextRows()) {
    const elements = await draw(some)
    for (const [index, row] of some.entries()) row.shownWords = elements[index]?.textContent ?? ''
    isNews = performance.now() - told < pause
    if (!isNews) {
      read()
      told = performance.now()
    }
    await new Promise((resolve) => setTimeout(resolve))
  }
  if (isNews && isWanted()) read()
}
