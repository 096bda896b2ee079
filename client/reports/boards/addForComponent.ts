import { isSameName } from '../../../kit/texts/isSameName.ts'
import { onPage } from '../../../kit/window.ts'
import { currentPage } from '../../core/frame/pages.ts'
import { ZynAlert } from '../../core/frame/popups/ZynAlert.ts'
import { hear } from '../../core/news.ts'
import { type MenuEntry, makeScreen } from '../../core/screens.ts'
import { offlineStore } from '../../offline/queue/offlineStore.ts'
import { text } from '../texts.ts'

/** Begins a record with the values of a row, for a component that waits for its key. */
export async function addForComponent(object: MenuEntry | undefined, row: Record<string, string>): Promise<void> {
  const page = object && (await makeScreen('editor', { object, mode: 'A', preset: row }, currentPage()))
  if (!page) return
  const whoWaits = () => onPage<(tranId: string) => void>('vetraHost.addNewTranfeed')
  const isOfObject = (name: string): boolean => isSameName(name, object.name)
  const waiting = (): string[] => offlineStore.queue.filter(({ finish }) => isOfObject(finish.object)).map(({ id }) => id)
  // The phone may send other records of this object meanwhile: their keys aren't the one that the component waits for.
  const others = new Set(waiting())
  let isBooked = false
  const take = ({ object: name, key, stored }: { object: string; key: string; stored?: string }): void => {
    if (isBooked || !isOfObject(name) || others.has(stored ?? '')) return
    isBooked = true
    whoWaits()?.(key.replace(/:$/, ''))
  }
  hear('transaction finished', take, page.left)
  page.left.addEventListener('abort', () => {
    if (!isBooked && whoWaits() && waiting().some((id) => !others.has(id))) void ZynAlert.showAlert(text.linkLater)
  })
  page.enter()
}
