import { answers } from './answers.ts'
import { putOnPage } from './window.ts'

/** One call of a native plugin, as the client made it. */
interface Call {
  service: string
  action: string
  args: unknown[]
}

type Heard = (answer: unknown) => void

/**
 * Plays the phone in a browser. The page has it as `standinPhone`. Tests read `calls`, and put answers of their own under
 * "Service.action": a value, or a function of the plugin's arguments; what it throws reaches the client as the plugin's failure.
 * What the start already needs is put on the page before it loads: `standinPhone = { answers: { … } }`.
 */
export const phone = putOnPage({
  answers,
  calls: [] as Call[],
  exec(success: Heard, failure: Heard, service: string, action: string, args: unknown[] = []): void {
    phone.calls.push({ service, action, args })
    answer(`${service}.${action}`, args).then(success, failure)
  },
})

async function answer(name: string, args: unknown[]): Promise<unknown> {
  if (!(name in phone.answers)) throw `The stand-in phone has no "${name}".`
  const given = phone.answers[name]
  return typeof given === 'function' ? given(...args) : given
}

// Phones know who opens such an address.
globalThis.navigation?.addEventListener('navigate', (event) => {
  const { url } = event.destination
  if (!url.startsWith('market:')) return
  event.preventDefault()
  phone.exec(
    () => {},
    () => {},
    'Store',
    'open',
    [url],
  )
})

// As on a phone: once the page's scripts have run.
setTimeout(() => document.dispatchEvent(new Event('deviceready')))
