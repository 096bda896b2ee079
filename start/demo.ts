// The stand-in phone has to be there before the client looks for one.
import '../standin/phone/phone.ts'
import './MobileZyn.ts'
import { kinds } from '../client/editor/kinds.ts'
import { contents } from './contents.ts'

/** What is loaded when a transaction is entered without a network, or finds no room. */
const withoutNetwork = [() => import('../client/offline/entry/answerStep.ts'), () => import('../client/device/spareCopies.ts')]

/** Lists and records are opened first. */
const screens = [contents.feed!, contents.editor!, ...Object.values(contents)]

/** A phone has the client's files with it. A browser fetches them while the user signs in, so that he can cut the network and go on. */
async function fetchScreens(): Promise<void> {
  for (const load of [...screens, ...kinds.map((kind) => kind.load), ...withoutNetwork]) await load().catch(() => {})
  performance.mark('client fetched')
}
setTimeout(fetchScreens, 3000)
