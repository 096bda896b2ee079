import { nextMessage } from '../server/instructions.ts'

const patience = 5 * 60_000

/** The next text message that the stand-in server has sent to this phone. */
export async function receiveMessage(): Promise<string> {
  for (const begun = Date.now(); Date.now() - begun < patience; ) {
    const message = await nextMessage().catch(() => '') // underground nothing comes
    if (message) return message
    await new Promise((go) => setTimeout(go, 500))
  }
  throw 'Timed out'
}
