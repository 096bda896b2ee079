import { callPhone } from './bridge.ts'

/** Hands what it takes to sign in to a paired watch; a phone without one says so in the log only. */
export async function shareCredentialWithWatch(first: string, second: string, third: string): Promise<void> {
  try {
    await callPhone('WatchConnectivity', 'deviceGetFileContents', ['hello'])
    await callPhone('WatchConnectivity', 'deviceGetFileContentsWithattachemnts', [third, first, second])
  } catch (reason) {
    console.log(`No watch: ${reason}`)
  }
}
