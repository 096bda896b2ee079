import { type AttachedDocument, isDeleted } from '../../../../wire/documents/documentXml.ts'
import { text } from '../../texts.ts'
import { ContentPlugin } from '../ContentPlugin.ts'
import { contentTypeOf } from '../contentTypes.ts'
import { openForm } from '../openForm.ts'
import type { DoneEvent, PluginMode, Served } from '../ZynPlugin.ts'
import { openOnPhone, opensOnPhone } from './openOnPhone.ts'
import { noteViewed, recordUsage } from './recordUsage.ts'
import { sendOverBtle } from './sendOverBtle.ts'
import { findPages, hasPages } from './showPages.ts'

export interface Opening {
  document: AttachedDocument
  /** "VIEW" only to look at it. */
  mode: PluginMode
  /** Those among which it stands, it too, where that is known: one that stands alone opens without a viewer around it. */
  beside?: readonly AttachedDocument[]
  /** What the user has done with it. */
  onDone?: (event: DoneEvent) => void
  /** Of the strip or list from which it is opened. */
  until?: AbortSignal
  /** Hears of the viewer around it, which tells its element when it is closed. */
  opened?: (viewer: HTMLElement) => void
}

/** What a press on a document does, wherever it is shown: the viewer, the phone's own, or the server's pages. */
export async function openDocument(plugin: Served, opening: Opening): Promise<void> {
  const { document, mode, beside, onDone, until, opened } = opening
  const { edition, settings } = plugin
  const kind = contentTypeOf(edition, document.type)
  const isImage = kind === 'IMAGE'
  const isFilm = kind === 'VIDEO'
  const playsHere = kind === 'VIDEO' && settings.isHosted && edition.can.turnToFiles
  const isForPhone = !settings.isHosted && opensOnPhone(plugin, document)
  const isPaged = settings.isHosted && hasPages(plugin, document)
  const canLook = isImage || isForPhone || isPaged || playsHere
  if (isDeleted(document)) return edition.say(text.isDeleted)
  if (mode === 'VIEW' && !canLook)
    return edition.say(settings.layout === 'FULLVIEW' && kind ? text.noPreviewInList : text.noPreview + document.type.toLowerCase())
  if (edition.can.openAlone && mode === 'VIEW' && isForPhone && beside?.length === 1 && until) {
    noteViewed(plugin, document)
    return openAlone(plugin, document, until)
  }

  const address = isPaged ? await findPages(plugin, document) : undefined
  // Who may change it can still delete what the server can't show any more.
  if (until?.aborted || (isPaged && !address && mode === 'VIEW')) return
  const content = new ContentPlugin(edition, { ...settings, documentType: document.documentType })
  content.setOffline(plugin.isOffline)
  content.shown = { document, beside, address, isImage, isForPhone }
  content.onDone = onDone
  const form = mode === 'VIEW' ? content.getViewUI() : content.getEditUI()
  openForm(form, until)
  opened?.(form)
  if (mode !== 'VIEW' || !isForPhone || !settings.sendsOverBtle || !(isFilm || kind === 'ZIP')) return
  const left = new AbortController()
  form.addEventListener('close', () => left.abort(), { once: true })
  sendOverBtle(plugin, document, left.signal, (one) => void openAlone(plugin, one, left.signal))
}

/** Without a viewer of ours around it. Its use is told when its user leaves the place from which it was opened. */
async function openAlone(plugin: Served, document: AttachedDocument, until: AbortSignal): Promise<void> {
  const at = await openOnPhone(plugin, document)
  if (!at) return
  const tell = (): void => void recordUsage(plugin, { document, at })
  if (until.aborted) tell()
  else until.addEventListener('abort', tell, { once: true })
}
