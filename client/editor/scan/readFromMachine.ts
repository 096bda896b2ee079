import { weighingData, weighMetadata } from '../../../wire/records/weighing.ts'
import { ZynAlert } from '../../core/frame/popups/ZynAlert.ts'
import { serverPage } from '../../core/requests/address.ts'
import { ask } from '../../core/requests/ask.ts'
import { session } from '../../core/session.ts'
import { text } from '../texts.ts'

/** How a weighing ended. Why there is no weight, the user has been told; or he has gone on without one. */
type Weighed = { kind: 'weight'; values: Record<string, string> } | { kind: 'unknown scales' } | { kind: 'no weight' }

/** Between two questions to scales on which nothing lies still yet. */
const pause = 1000

/** Waits for the weight of what lies on the scales. `parameter` is what they want to be told beside their code. */
export async function readFromMachine(
  machine: string,
  parameter: string,
  found: (label: string) => void,
  until: AbortSignal,
): Promise<Weighed> {
  const answer = await ask(weighMetadata, { machine }, { busy: false, signal: until })
  if (answer.kind !== 'reply') return tell(until, 'message' in answer && `readFromMachine RequestException : [${answer.message}]`)
  const { WEIGHING_DATA_URL = '', WEIGH_DISP_LABEL = '', [parameter]: value = '' } = answer.reply
  const address = serverPage(WEIGHING_DATA_URL)
  if (!address) return { kind: 'unknown scales' }
  if (!until.aborted) found(WEIGH_DISP_LABEL)
  return fetchWeighingData({ address, machine, more: parameter ? { [parameter]: value } : {} }, until)
}

async function fetchWeighingData(scales: Parameters<typeof weighingData.parameters>[0], until: AbortSignal): Promise<Weighed> {
  while (!until.aborted) {
    const foreign = !scales.address.startsWith(`${session.server.hostUrl}/`)
    const answer = await ask(weighingData, scales, { busy: false, signal: until, foreign })
    if (answer.kind === 'failed') return tell(until, answer.status === 200 ? answer.message : text.serverDown)
    if (answer.kind !== 'reply') return tell(until, 'message' in answer && answer.message)
    const { values, message } = answer.reply
    if (message) return tell(until, message)
    if (values.weight) return { kind: 'weight', values }
    await new Promise((resolve) => setTimeout(resolve, pause))
  }
  return { kind: 'no weight' }
}

/** Who has gone on hears no more of the scales. */
async function tell(until: AbortSignal, message: string | false): Promise<Weighed> {
  if (message && !until.aborted) await ZynAlert.showAlert(message)
  return { kind: 'no weight' }
}
