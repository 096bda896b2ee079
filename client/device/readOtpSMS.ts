import { hasPhone } from '../../bridges/phone/bridge.ts'
import { receiveMessage } from '../../bridges/phone/smsRetriever.ts'

/** The code in the next text message for this app: its first word with a digit, if it has one. */
export async function readOtpSMS(): Promise<string | undefined> {
  if (!hasPhone()) throw new Error('SMSRetriever is undefined')
  const message = await receiveMessage().catch((reason) => {
    throw new Error(reason === 'Timed out' ? reason : 'Failed to start retriever listner')
  })
  return /\w*\d\w*/.exec(message)?.[0]
}
