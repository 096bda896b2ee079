/*
 * Opens the forms of the document plugins for components: adding to the content library, sharing,
 * usage and previews. Most functions create a plugin, give it the server and the request through
 * init, and pass the form it builds to openForm. Nothing is returned to the caller; results of
 * adding come through a method the caller names, and hearArrival reports later when a document has
 * left the phone's queue.
 */
import { abortUpload } from '../../client/collab/documents/adding/uploadBeside.ts'
import { ContentPlugin } from '../../client/collab/documents/ContentPlugin.ts'
import { mainEdition } from '../../client/collab/documents/mainEdition/mainEdition.ts'
import { waitingDocuments } from '../../client/collab/documents/mainEdition/waitingDocuments.ts'
import { openForm } from '../../client/collab/documents/openForm.ts'
import { ZynUsagePlugin } from '../../client/collab/documents/usage/ZynUsagePlugin.ts'
import { ZynSharePlugin } from '../../client/collab/sharing/ZynSharePlugin.ts'
import { endingWith } from '../../kit/endingWith.ts'
import { errorText } from '../../kit/log.ts'
import { ofUser } from '../../kit/ofUser.ts'
import { onPage } from '../../kit/window.ts'

type Record = Readonly<{ [name: string]: unknown }>

/** A page that names no server stands in the server's own. */
function whereWeAre(): { HOST_URL: string; IS_HOSTED_MODE: boolean } {
  // An empty address counts like a missing one: both mean hosted mode.
  const host = onPage<() => string>('getQVHostURL')?.() ?? ''
  return { HOST_URL: host, IS_HOSTED_MODE: !host }
}

/** The record that has the documents of the content library. */
const library = { object: 'content_library', refSeries: 'COLPST', refId: 'TRD' }

/** Adds documents to the content library; the caller hears of each by the method that he names. */
function saveDocInContentLibrary(caller: Record, callbackName: string, contentConfig: Record = {}): void {
  // An empty objName or title falls back to the library's own, just as a missing one does.
  const { objName, title } = contentConfig
  const plugin = new ContentPlugin(mainEdition)
  plugin.init({
    ...whereWeAre(),
    REF_ID: library.refId,
    REF_SERIES: library.refSeries,
    OBJ_NAME: objName || library.object,
    DOC_TYPE: title || 'Content Library',
    DOC_LINK_OPT: 'DOC_CONTENT',
    EXPIRY_DATE_REQUIRED: 'Y',
    CACHE_OPT: 'Y',
    IS_CLM: true,
    REF_DESCR_PLACEHOLDER: 'Description (For tags use #)',
    CONTENT_TYPE: ['IMAGE', 'PDF', 'VIDEO', 'ZIP'],
  })
  const tell = (done: unknown): void => {
    console.log(done)
    // The method is looked up by name only now, and called on the caller so that it keeps its
    // "this". If it is missing or throws, the error is logged and goes no further into the plugin.
    try {
      ;(caller[callbackName] as (done: unknown) => void)(done)
    } catch (error) {
      console.error(` caller[callback]() ${errorText(error)}`)
    }
  }
  plugin.addHandler(tell, 'DONE_HANDLER')
  openForm(plugin.getAddUI())
}

/**
 * One controller for each user; when that user's time ends, it is aborted and with it all waits
 * that hang on its signal.
 */
const user = ofUser(
  () => new AbortController(),
  (end) => end.abort(),
)

/** Tells once that a document of the content library no longer waits on this phone. */
function hearArrival(id: string, arrived: () => void): void {
  // This wait can be ended on its own, and also ends with the user's.
  const waiting = endingWith(user().signal)
  const look = async (): Promise<void> => {
    const others = await waitingDocuments.of(library)
    // Checked after the await, because several looks can be under way at once. The first to find
    // the document gone aborts the wait, and the others then stop here, so arrived is called once.
    if (waiting.signal.aborted || others.some((one) => one.id === id)) return
    waiting.abort()
    arrived()
  }
  // Listening starts before the first look, so a document sent in between is not missed. That look
  // also covers one that has already gone: an id that isn't in the queue counts as arrived at
  // once.
  waitingDocuments.hearSent(() => void look(), waiting.signal)
  void look()
}

function openSharePlugin(postDescription: string, contents: unknown): void {
  const plugin = new ZynSharePlugin(mainEdition)
  plugin.init({ HOST_URL: whereWeAre().HOST_URL, POST_DESCR: postDescription, CONTENTS: contents })
  openForm(plugin.getAddUI())
}

function displayUsageDetailsLog(docIds: string): void {
  const plugin = new ZynUsagePlugin(mainEdition)
  plugin.init({ HOST_URL: whereWeAre().HOST_URL, DOC_IDS: docIds })
  openForm(plugin.getAddUI())
}

function previewMultipleDocuments(contents: unknown): void {
  const plugin = new ContentPlugin(mainEdition)
  // These documents are handed over directly, so the names that would tie them to a record stay
  // empty.
  plugin.init({ ...whereWeAre(), OBJ_NAME: '', REF_SERIES: '', REF_ID: '', ENTERPRISE: 'Ruvora', CONTENTS: contents })
  openForm(plugin.getViewUI())
}

function previewSingleDocument(request: Record): void {
  const { HOST_URL } = whereWeAre()
  // Does nothing if the page doesn't offer this function. Without a server address the request is
  // passed on unchanged, else the address and the mode override what it says.
  onPage<(request: Record) => void>('zynplugin.misc.previewSingleDocument')?.(
    HOST_URL ? { ...request, HOST_URL, IS_HOSTED_MODE: false } : request,
  )
}

/** Forms of the document plugins that components open. */
export const documentForms = {
  saveDocInContentLibrary,
  hearArrival,
  openSharePlugin,
  displayUsageDetailsLog,
  previewMultipleDocuments,
  previewSingleDocument,
  abortUpload,
}
