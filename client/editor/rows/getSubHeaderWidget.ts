import { plainText, readWords } from '../../../kit/plainText.ts'
import { ZynSubHeader } from '../../objects/actions/ZynSubHeader.ts'

/** A window holds about so many rows. */
const fewest = 10

/** A search among the rows of a list; null where all of them are seen at once. */
export function getSubHeaderWidget(object: string, rows: readonly HTMLElement[], until: AbortSignal): HTMLElement | null {
  if (rows.length <= fewest) return null
  let words: string[] = []
  const holds = ({ textContent }: HTMLElement): boolean => words.every((word) => plainText(textContent!).includes(word))
  const { element } = new ZynSubHeader({
    ...{ object, links: [], follow() {}, until },
    find(given = '') {
      words = readWords(given)
      for (const row of rows) row.hidden = !holds(row)
    },
    found: () => (words.length ? `${rows.filter(holds).length} / ${rows.length}` : ''),
  })
  element.classList.add('onPaper')
  return element
}
