import { hasPhone } from '../../bridges/phone/bridge.ts'
import { receiveMessage } from '../../bridges/phone/smsRetriever.ts'
import { shared } from '../../kit/shared.ts'

/**
 * The code in the next text message for this app: its first word with a digit, if it has one. Who asks while another call waits gets the
 * same code: of two readers, the one that nobody waits for any more might catch the message.
 */
export const readOtpSMS = shared(async (): Promise<string | undefined> => {
  if (!hasPhone()) throw new Error('SMSRetriever is undefined')
  const message = await receiveMessage().catch((reason) => {
    throw new Error(reason === 'Timed out' ? reason : 'Failed to start retriever listner')
  })
  return /\w*\d\w*/.exec(message)?.[0]
})
