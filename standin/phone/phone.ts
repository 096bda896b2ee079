import { answers } from './answers.ts'
import { putOnPage } from './window.ts'

/** One call of a native plugin, as the client made it. */
interface Call {
  service: string
  action: string
  args: unknown[]
}

/**
 * Plays the phone in a browser. The page has it as `standinPhone`: tests put their own answers there, under "Service.action" (a value,
 * or a function of the arguments; what it throws reaches the client as the plugin's failure), and read what was called.
 * An answer that the start itself needs is put there before the page loads: `standinPhone = { answers: { ... } }`.
 */
const phone = putOnPage({
  answers,
  calls: [] as Call[],
  exec(success: (answer: unknown) => void, failure: (error: unknown) => void, service: string, action: string, args: unknown[] = []): void {
    phone.calls.push({ service, action, args })
    void Promise.resolve()
      .then(() => {
        const name = `${service}.${action}`
        if (!(name in phone.answers)) throw `The stand-in phone has no plugin "${name}".`
        const answer = phone.answers[name]
        return typeof answer === 'function' ? answer(...args) : answer
      })
      .then(success, failure)
  },
})

// As on a phone: once the page's scripts have run.
setTimeout(() => document.dispatchEvent(new Event('deviceready')))
