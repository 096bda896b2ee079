import { leavesOf } from '../../kit/texts/xml.ts'
import type { Exchange } from '../exchange.ts'
import { readReplyXml } from '../xmlReply.ts'

/** An element a value, whatever stands around them. */
const readValues = (text: string): Record<string, string> =>
  Object.fromEntries(leavesOf(readReplyXml(text)).map(({ nodeName, textContent }) => [nodeName, textContent?.trim() ?? '']))

/** What is known of the scales with this code: "WEIGHING_DATA_URL", "WEIGH_DISP_LABEL" and what they themselves want to be told. */
export const weighMetadata: Exchange<{ machine: string }, Record<string, string>> = {
  needs: 'proof',
  method: 'POST',
  path: '/vetra/RIAWizardHandlerServlet',
  body: 'none',
  parameters: ({ machine }) => ({ ACTION: 'GET_WEIGH_METADATA', mc_code: machine }),
  read: readValues,
}

/** No values as long as nothing lies still on the scales; a message where they can't weigh. */
interface WeighingData {
  values: Record<string, string>
  message?: string
}

/** What lies on the scales. `more` is the value that they want beside their code, by its name. */
export const weighingData: Exchange<{ address: string; machine: string; more: Record<string, string> }, WeighingData> = {
  needs: 'proof',
  method: 'POST',
  path: ({ address }) => address,
  body: 'none',
  parameters: ({ machine, more }) => ({ MC_CODE: machine, ...more }),
  read: (text) => (text.includes('TELNET_MESSAGE') ? { values: {}, message: text.replaceAll('_', '') } : { values: readValues(text) }),
}
