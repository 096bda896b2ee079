import { writeDate } from '../../../kit/texts/dates.ts'
import { session } from '../../core/session.ts'
import type { StoredTransaction } from '../queue/StoredTransaction.ts'
import { offlineTitle } from './offlineTitle.ts'

/** As the company writes its dates, without seconds. */
export function writeMoment(at: number): string {
  const { dispDate, applDateTime } = session.server
  return writeDate(new Date(at), `${dispDate || applDateTime || 'dd-MMM-yyyy'} HH:mm`)
}

/** The object of a waiting transaction, and when its user finished it. */
export const aboutText = ({ title, savedAt }: StoredTransaction): string =>
  [title, savedAt && writeMoment(savedAt)].filter(Boolean).join(' · ')

/** Tells a waiting transaction from all others, in questions and for screen readers: a customer may have two of the same kind. */
export const entryText = (entry: StoredTransaction): string =>
  [...offlineTitle(entry).lines.map((line) => (typeof line === 'string' ? line : (line.textContent ?? ''))), aboutText(entry)]
    .map((line) => line.trim())
    .filter((line) => line && line !== '-')
    .join(', ')
