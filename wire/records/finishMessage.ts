/** What the server pushes when a transaction is through: the finished record, ready for its summary. */
export interface FinishMessage {
  object: string
  transaction: string
  key: string
  /** As XML. */
  summary: string
}

const start = 'New Notification'

/** Six fields, joined by "~": the start, object, transaction and key, a text for people, the summary. Only the last may hold a "~". */
export function readFinishMessage(data: unknown): FinishMessage | undefined {
  if (typeof data !== 'string' || !data.startsWith(`${start}~`)) return undefined
  const [, object = '', transaction = '', key = '', , ...summary] = data.split('~')
  return { object, transaction, key, summary: summary.join('~') }
}

export const writeFinishMessage = ({ object, transaction, key, summary }: FinishMessage, text: string): string =>
  [start, ...[object, transaction, key, text].map((field) => field.replaceAll('~', ' ')), summary].join('~')
