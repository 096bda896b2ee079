import { within } from '../../kit/within.ts'
import { callPhone } from './bridge.ts'

/** An hour of film takes its time. */
const longest = 60_000

/** Unpacks an archive of the phone beside it, into a folder that is named like it. */
export const unpack = (address: string): Promise<unknown> =>
  within(longest, callPhone('UnzipPlugin', 'readContents', [address.replace('file:///', '')]))
