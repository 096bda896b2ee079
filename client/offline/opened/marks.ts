import { tell } from '../../core/news.ts'
import { otherPages } from '../queue/otherPages.ts'

/** Only secure pages have locks. Without them no page knows what stands open in another one. */
const locks = (navigator as { locks?: LockManager }).locks
const start = 'OfflineTransaction '
/** Each page has names of its own, so that several can mark the same transaction, and each sees the mark of the other. */
const ownEnd = ` ${Date.now()}${Math.random()}`
const own = new Map<string, { begun: Promise<void>; end(): void }>()

/** Tells all pages of the device that a stored transaction stands open in this one. Marks are locks: they end with their page, however it ends. */
export const marks = {
  /** Ends once the other pages can see the mark. */
  set(id: string): Promise<void> {
    const known = own.get(id)
    if (known || !locks) return known?.begun ?? Promise.resolve()
    let end = (): void => {}
    const isOver = new Promise<void>((resolve) => {
      end = resolve
    })
    const begun = new Promise<void>((resolve) => {
      const hold = (): Promise<void> => {
        resolve()
        otherPages.tell()
        return isOver
      }
      // A browser that gives no lock must keep nobody waiting.
      locks.request(start + id + ownEnd, hold).catch(() => resolve())
    })
    own.set(id, { begun, end })
    return begun
  },
  remove(id: string): void {
    own.get(id)?.end()
    own.delete(id)
  },
  /** Another page has taken a mark off, or has ended. */
  onFreed: (): unknown => undefined,
}

let elsewhere: readonly string[] = []
const watched = new Set<string>()

/** Whether a stored transaction stood open in another page when this one last looked. */
export const isOpenElsewhere = (id: string): boolean => elsewhere.includes(id)

/** Looks which transactions stand open in other pages. From then on this page hears when one of them is closed there. */
export async function lookElsewhere(): Promise<void> {
  const { held = [] } = (await locks?.query().catch(() => undefined)) ?? {}
  const isMark = ({ name = '', mode }: LockInfo): boolean => mode === 'exclusive' && name.startsWith(start) && !name.endsWith(ownEnd)
  const names = held.filter(isMark).map(({ name = '' }) => name)
  for (const name of names) void watch(name)
  const before = elsewhere.join()
  elsewhere = names.map((name) => name.slice(start.length, name.lastIndexOf(' ')))
  if (elsewhere.join() !== before) tell('offline list changed', {})
}

/** Ends once the transaction is closed in the other page: a shared lock is given when nobody holds the mark any more. */
async function watch(name: string): Promise<void> {
  if (watched.has(name)) return
  watched.add(name)
  await locks?.request(name, { mode: 'shared' }, () => {})
  watched.delete(name)
  await lookElsewhere()
  marks.onFreed()
}

otherPages.hear(() => void lookElsewhere())
