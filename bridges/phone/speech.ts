import { onPage } from '../../kit/window.ts'
import { within } from '../../kit/within.ts'
import { askPhone, callPhone, tellPhone } from './bridge.ts'

/** What is heard so far; `isWhole` once its speaker has come to an end. */
type Heard = (text: string, isWhole: boolean) => void

/** The recogniser of browsers, as far as it is used here. */
interface Recogniser {
  interimResults: boolean
  onresult: (event: { results: ArrayLike<ArrayLike<{ transcript: string }> & { isFinal: boolean }> }) => void
  onerror: (event: { error: string }) => void
  onend: () => void
  start(): void
  abort(): void
}

const findRecogniser = (): (() => unknown) | undefined => onPage('SpeechRecognition') ?? onPage('webkitSpeechRecognition')

/** Whether the phone's plugin may listen. Nothing: there is no such plugin, or it doesn't answer. */
const phoneMayListen = async (): Promise<boolean | undefined> => {
  try {
    return String(await askPhone('Speech', 'mayListen')) === 'true'
  } catch {
    return undefined
  }
}

/** A phone that is stopped has so long to hand over what it has heard. */
const lastWords = 2000

/** Phones say nothing before the whole sentence, and those that hear nothing may never say so. */
async function listenByPhone(heard: Heard, until: AbortSignal): Promise<void> {
  const sentence = callPhone('Speech', 'listen')
  await Promise.race([sentence, new Promise((end) => until.addEventListener('abort', end, { once: true }))])
  const isWhole = !until.aborted
  if (!isWhole) tellPhone('Speech', 'stop')
  heard(String((await within(lastWords, sentence)) ?? ''), isWhole)
}

const listenByBrowser = (recogniser: Recogniser, heard: Heard, until: AbortSignal): Promise<void> =>
  new Promise((end, fail) => {
    recogniser.interimResults = true
    recogniser.onresult = ({ results }) => {
      const all = Array.from(results)
      heard(
        all.map((guesses) => guesses[0]?.transcript ?? '').join(''),
        all.every(({ isFinal }) => isFinal),
      )
    }
    // Silence is no failure.
    recogniser.onerror = ({ error }) => (error === 'no-speech' || error === 'aborted' ? end() : fail(new Error(error)))
    recogniser.onend = end
    const stop = (): void => {
      recogniser.abort()
      end()
    }
    until.addEventListener('abort', stop, { once: true })
    recogniser.start()
  })

/** Hears what somebody says: by the phone's plugin, or else by the browser. */
export const speechRecognition = {
  canListen: async (): Promise<boolean> => (await phoneMayListen()) !== undefined || findRecogniser() !== undefined,
  /** Whether the user allows it; he is asked where he hasn't said so yet. Browsers ask by themselves. */
  async mayListen(): Promise<boolean> {
    const isAllowed = await phoneMayListen()
    if (isAllowed === undefined) return findRecogniser() !== undefined
    return isAllowed || String(await callPhone('Speech', 'requestPermission')) === 'true'
  },
  /** Until its speaker has ended, or `until` is: what was said by then is handed over. Fails where nobody may listen. */
  async listen(heard: Heard, until: AbortSignal): Promise<void> {
    const isPhone = (await phoneMayListen()) !== undefined
    if (until.aborted) return undefined
    if (isPhone) return listenByPhone(heard, until)
    const recogniser = findRecogniser()
    if (!recogniser) throw new Error('Nothing here can listen.')
    return listenByBrowser(Reflect.construct(recogniser, []), heard, until)
  },
}
