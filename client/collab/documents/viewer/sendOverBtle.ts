import { connect, disconnect } from '../../../../bridges/phone/btle.ts'
import { logged } from '../../../../kit/log.ts'
import { type AttachedDocument, makeDocument } from '../../../../wire/documents/documentXml.ts'
import { btle } from '../../window.ts'
import { documentAddress } from '../documentAddress.ts'
import type { Served } from '../ZynPlugin.ts'

/** Shows a document on the device beside the phone, too, until its user leaves it here. `open` is for when that device can't and asks the phone to. */
export function sendOverBtle(plugin: Served, sent: AttachedDocument, until: AbortSignal, open: (document: AttachedDocument) => void): void {
  const { userId, password } = plugin.settings
  const send = (): void =>
    void logged('AttachmentsPlugin', 'sendOverBtle', async () => {
      const { DI: id = '', FN: name = '', FT: type = '' } = btle.globalVal
      const said = await connect([id, userId, password, name, documentAddress(plugin, id, type)])
      if (!until.aborted && said.toLowerCase() === 'openfile') open(makeDocument({ id, name, type }))
    })
  btle.globalVal = { DI: sent.id, FN: sent.name, FT: sent.type }
  btle.reconnect = send
  const end = (): void => {
    if (btle.reconnect !== send) return
    Object.assign(btle, { globalVal: {}, reconnect: () => {} })
    disconnect()
  }
  until.addEventListener('abort', end, { once: true })
  send()
}
