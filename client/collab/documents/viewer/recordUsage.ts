import { patience } from '../../../../bridges/phone/bridge.ts'
import { getCurrentLatLong } from '../../../../bridges/phone/position.ts'
import { readUsageLog } from '../../../../bridges/phone/usageLog.ts'
import { errorText, logged } from '../../../../kit/log.ts'
import { readObject } from '../../../../kit/texts/readObject.ts'
import { readXml, textOf } from '../../../../kit/texts/xml.ts'
import { within } from '../../../../kit/within.ts'
import type { AttachedDocument } from '../../../../wire/documents/documentXml.ts'
import { saveUsage, saveUserDocument } from '../../../../wire/documents/viewing.ts'
import { contentTypeOf } from '../contentTypes.ts'
import { hostOf } from '../documentAddress.ts'
import type { Served } from '../ZynPlugin.ts'

/** A document that stands open in a viewer of the phone. */
export interface Opened {
  document: AttachedDocument
  /** In milliseconds. */
  at: number
}

export async function findPosition(): Promise<Record<string, string>> {
  const reply = await within(patience, getCurrentLatLong()).catch((error) => errorText(error))
  const root = reply.includes('<LATITUDE>') && readXml(reply)
  return root ? { lat: textOf(root, 'LATITUDE'), long: textOf(root, 'LONGITUDE'), alt: textOf(root, 'ALTITUDE') } : {}
}

/** Tells the server how a document was used that its user has left: where he was, and what the viewer has noted. Nobody waits for it. */
export async function recordUsage(plugin: Served, { document, at }: Opened): Promise<void> {
  const { edition, settings } = plugin
  if (!['PDF', 'VIDEO', 'ZIP'].includes(contentTypeOf(edition, document.type) ?? '')) return
  await logged('ContentPlugin', 'uploadDocumentUsageDataWithGeoLocation', async () => {
    const [log, position] = await Promise.all([readUsageLog(String(at)), findPosition()])
    const noted = readObject(log)
    if (!noted) return
    await edition.ask(saveUsage, { userId: settings.userId, document, position, log: noted }, { server: hostOf(plugin), busy: false })
  })
}

/** Where documents open by themselves, the server remembers for their user which ones he has seen. */
export function noteViewed({ edition, settings }: Served, document: AttachedDocument): void {
  if (!settings.autoDownload) return
  const seen = { id: document.id, name: document.name, ...edition.describeSeen(document), isViewOnly: settings.isViewOnly }
  void edition.ask(saveUserDocument, seen, { server: hostOf({ edition, settings }), busy: false })
}
