import { elementOf, readXml } from '../../kit/texts/xml.ts'
import type { Booked } from './finishTransaction.ts'

/** What the server pushes when a transaction is through: the finished record, ready for its summary. */
export interface FinishMessage {
  /** Words for people, and names: each server has its own. */
  about: string
  /** As XML. */
  summary: string
}

const start = 'New Notification'
const summaryField = 5

/** Fields, joined by "~". The sixth is the summary, which may hold a "~" itself. */
export function readFinishMessage(data: unknown): FinishMessage | undefined {
  if (typeof data !== 'string' || !data.includes(start)) return undefined
  const fields = data.split('~')
  return { about: fields.slice(0, summaryField).join('~'), summary: fields.slice(summaryField).join('~') }
}

/** Or nothing at all. Among words it may be anything: "Order of 42 boxes" doesn't name transaction 42. */
const isBareNumber = (id: string): boolean => /^\d*$/.test(id)

/** As a word of its own: "SO-1" isn't "SO-10". */
const hasWord = (text: string, id: string): boolean =>
  text
    .split(id)
    .some(
      (after, index, parts) => index > 0 && !/[\p{L}\p{N}_-]$/u.test(parts[index - 1]!) && !/^(?:[\p{L}\p{N}_-]|[.,]\p{N})/u.test(after),
    )

/**
 * Whether a message belongs to this transaction. The user may have booked another one before, or on another phone: what doesn't name the
 * transaction isn't its summary.
 */
export function isAbout({ about, summary }: FinishMessage, { transaction, key }: Booked): boolean {
  const isNamed = !isBareNumber(transaction)
  if (isNamed ? hasWord(about, transaction) : transaction && about.split('~').includes(transaction)) return true
  const header = elementOf(readXml(summary), 'Detail1')
  const dbID = header?.getAttribute('dbID')
  return dbID
    ? [transaction, key].some((id) => id !== '' && `:${dbID}:`.includes(`:${id}:`))
    : isNamed && [...(header?.children ?? [])].some(({ textContent }) => textContent?.trim() === transaction)
}

export const writeFinishMessage = (summary: string): string => start + '~'.repeat(summaryField) + summary
