/*
 * Sends one picture as a user's profile image, in two steps inside a single turn: first the file
 * itself, then the request that stores it, which goes out only when the first got a reply.
 * `uploadDocuments` hands over here for profile images, with the first file only. The result is an
 * empty list on success, or one failure; `signalOf` and `left` of the run play no part.
 */
import { logged } from '../../../../kit/log.ts'
import { sendChosenFile } from '../../../../wire/documents/chosenFile.ts'
import { profileFileParameters, profileImagePath, storeProfileImage } from '../../../../wire/documents/profileImage.ts'
import { text as core } from '../../../core/texts.ts'
import type { ContentPlugin } from '../ContentPlugin.ts'
import { hostOf } from '../documentAddress.ts'
import type { ChangeOutcome, Outcome } from '../Edition.ts'
import type { ChosenFile } from './ChosenFile.ts'
import { inTurn } from './inTurn.ts'
import type { Failure, Run } from './uploadDocuments.ts'

/** Makes a picture that of the user whom the metadata name. It belongs to no record, and never waits on the phone. */
export async function uploadProfileImage(plugin: ContentPlugin, file: ChosenFile, { moved, arrived, until }: Run): Promise<Failure[]> {
  const { edition, settings } = plugin
  const server = hostOf(plugin)
  const picture = new File([file.content ?? ''], `${settings.userId}.png`, { type: 'image/png' })
  const send = async (): Promise<Outcome<string> | ChangeOutcome<string>> => {
    // An empty file has `of` 0 and gives 0 rather than NaN; 512 of 2048 gives 25.
    const follow = (sent: number, of: number): void => moved?.(file, of && (sent / of) * 100)
    const sending = { file: picture, parameters: profileFileParameters }
    const received = await edition.ask(sendChosenFile, sending, { server, busy: false, moved: follow, signal: until })
    return received.kind === 'reply'
      ? edition.change(storeProfileImage, undefined, { server, busy: false, signal: until, unsure: 'harmless' })
      : received
  }
  moved?.(file, 0)
  const answer = (await inTurn(send, until)) ?? { kind: 'not sent' }
  // Where the turn never came because `until` ended, there is no message, and the text for a
  // missing connection is given.
  if (answer.kind !== 'reply') return [{ file, error: 'message' in answer ? answer.message : until?.aborted ? core.noConnection : '' }]
  // Browsers have the old one at the same address.
  const content = `${server}${profileImagePath(settings.userId)}?${Math.random()}`
  logged('GenericHandler', 'handle', () => plugin.done({ action: 'NONE', content }))
  arrived?.(file)
  return []
}
