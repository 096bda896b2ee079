import { nativeDetails } from '../nativeDetails.ts'

/** By this, phones find the text messages that are meant for this app; empty where there is none. */
export async function appHash(): Promise<string> {
  return (await nativeDetails()).findLast(({ app_hash }) => app_hash)?.app_hash ?? ''
}
