import { onPage } from '../../kit/window.ts'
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

async function listenByPhone(heard: Heard, until: AbortSignal): Promise<void> {
  const stop = (): void => tellPhone('Speech', 'stop')
  until.addEventListener('abort', stop, { once: true })
  try {
    // A phone that hears nothing may never say so.
    const text = await Promise.race([callPhone('Speech', 'listen'), new Promise((end) => until.addEventListener('abort', end))])
    if (!until.aborted) heard(String(text ?? ''), true)
  } finally {
    until.removeEventListener('abort', stop)
  }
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
    until.addEventListener('abort', () => recogniser.abort())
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
  /** Until its speaker has ended, or `until` is. Fails where nobody may listen. */
  async listen(heard: Heard, until: AbortSignal): Promise<void> {
    if ((await phoneMayListen()) !== undefined) return listenByPhone(heard, until)
    const recogniser = findRecogniser()
    if (!recogniser) throw new Error('Nothing here can listen.')
    return listenByBrowser(Reflect.construct(recogniser, []), heard, until)
  },
}
