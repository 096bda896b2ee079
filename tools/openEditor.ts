import { afterEach, beforeEach, expect, vi } from 'vitest'
import { heldRequests } from '../client/core/requests/heldRequests.ts'
import { session } from '../client/core/session.ts'
import { createEditor } from '../client/editor/createEditor.ts'
import type { Editor } from '../client/editor/Editor.ts'
import { kinds } from '../client/editor/kinds.ts'
import type { Press } from '../client/editor/order/order.ts'
import { pressButton } from '../client/editor/order/runOrder.ts'
import { openRecord } from '../client/editor/place/openRecord.ts'
import { toEditorEntry } from '../client/objects/record/EditorEntry.ts'
import type { StoredTransaction } from '../client/offline/queue/StoredTransaction.ts'
import { phone } from '../standin/phone/phone.ts'
import { enter, startAfresh } from '../standin/server/instructions.ts'
import { openStartPage } from './openStartPage.ts'

/** For tests: the seller of the sample company is signed in, on a phone with a good network. */
export async function beginWork(): Promise<void> {
  openStartPage()
  session.user.userID = 'DEMO'
  phone.answers['AppNetworkBandwidth.checkBandwidth'] = 'Good'
  await enter('DEMO')
  heldRequests.release()
}

/** For tests: each one begins with that, and at its end the page of its editors is left, and the server forgets what was done. */
export function workInEachTest(): { readonly left: AbortSignal } {
  let page = new AbortController()
  beforeEach(async () => {
    session.loginMode = 'MZ'
    page = new AbortController()
    await beginWork()
  })
  afterEach(async () => {
    page.abort()
    await startAfresh()
  })
  return {
    get left() {
      return page.signal
    },
  }
}

interface Opening {
  /** Of its page, which nobody sees. */
  left: AbortSignal
  name?: string
  /** Of another kind than a transaction. */
  type?: string
  /** Of the order to be edited; without it a new one begins. */
  keys?: string
  preset?: Record<string, string>
  stored?: StoredTransaction
}

/** For tests: an order, or another record, that is open with its first form. */
export async function openEditor({ left, name = 'sales_order', keys, preset, stored, type = 'T' }: Opening): Promise<Editor> {
  const object = { name, type, title: 'Orders', id: '1' }
  const entry = toEditorEntry({ object, mode: keys ? 'E' : 'A', keys, preset, stored: stored?.id })
  const ways = await kinds.find(({ fits }) => fits(entry))!.load()
  const editor = createEditor(entry, ways, { left, refresh() {}, back() {} }, stored)
  await openRecord(editor)
  return editor
}

export const isIdle = (editor: Editor): Promise<void> => vi.waitFor(() => expect(editor.order.running).toBeUndefined(), 12_000)

/** For tests: presses a button, and waits until nothing is under way any more. */
export async function press(editor: Editor, what: Press | Press['event']): Promise<void> {
  pressButton(editor, typeof what === 'string' ? { event: what } : what)
  await isIdle(editor)
}
