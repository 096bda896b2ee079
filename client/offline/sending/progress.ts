import { tell } from '../../core/news.ts'

/** How far the run is that is under way. */
interface Progress {
  /** The place of the transaction that is on its way now, and how many there are. */
  at: number
  of: number
  status: string
}

let current: Progress = { at: 0, of: 0, status: '' }

export const progress = {
  get current(): Progress {
    return current
  },
  /** Whether transactions are on their way. The photos that follow them may take long, and bar nobody from the others. */
  get isSending(): boolean {
    return current.at > 0
  },
  report(news: Partial<Progress>): void {
    current = { ...current, ...news }
    tell('sending changed', {})
  },
}
