import { explorer } from '../../../wire/menus/explorer.ts'
import { ZynAlert } from '../../core/frame/popups/ZynAlert.ts'
import { ask } from '../../core/requests/ask.ts'
import { session } from '../../core/session.ts'
import { connectionKey } from '../../core/storage/connectionKey.ts'
import { text } from '../texts.ts'
import { type MenuTree, makeTree } from './menuTree.ts'
import { isFolder, toMenuEntry } from './openObject.ts'

export const ZynExpFeedGen = {
  /**
   * The menus of the application, from the device where they are kept. Nothing when they didn't come; the user has been told, unless
   * nobody waits for them.
   */
  async getTree({ unattended = false } = {}): Promise<MenuTree | undefined> {
    // Taken before the wait: after it another user may be signed in.
    const { objects, user } = session
    const keep = connectionKey(`${user.userID}_/vetra/RIAWizardHandlerServlet?ACTION=EXPLORER`)
    const answer = await ask(explorer, { hosted: session.hostedMode }, { keep, gates: !unattended, unattended, busy: false })
    if (answer.kind === 'reply') {
      objects.splice(0, objects.length, ...answer.reply.filter((entry) => !isFolder(entry)).map(toMenuEntry))
      return makeTree(answer.reply)
    }
    if (unattended) return undefined
    if (answer.kind === 'refused') void ZynAlert.showAlert(answer.message)
    if (answer.kind === 'failed') void ZynAlert.showAlert((answer.status === 200 ? text.treeException : text.treeNotSent) + answer.message)
    return undefined
  },
}
