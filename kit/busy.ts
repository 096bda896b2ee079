/** Shows that the user must wait, from 300 ms on, until the work ends, however it ends. */
export async function busy<T>(text: string, work: () => Promise<T>): Promise<T> {
  const end = beginBusy(text)
  try {
    return await work()
  } finally {
    end()
  }
}

/** For callers that can't wrap their work; what it gives back ends the wait, once. */
export function beginBusy(_text: string): () => void {
  throw new Error('busy is not there yet')
}

/** A new text for the wait that is on. */
export function busyText(_text: string): void {
  throw new Error('busy is not there yet')
}
