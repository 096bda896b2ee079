import { entryAt } from '../../../bridges/phone/fileSystem.ts'
import { unpack } from '../../../bridges/phone/unzipper.ts'
import { ofUser } from '../../../kit/ofUser.ts'
import { readList } from '../../../kit/texts/lists.ts'
import { onPage } from '../../../kit/window.ts'
import { unlessEnded } from '../../../kit/within.ts'
import { session } from '../../core/session.ts'
import { ZynStorage } from '../../core/storage/ZynStorage.ts'
import { allFileTypes, presentedFilms } from '../documents/contentTypes.ts'
import type { Edition, PhoneCopies } from '../documents/Edition.ts'
import { onlineEdition } from '../documents/mainEdition/onlineEdition.ts'
import { servedAlone } from '../documents/mainEdition/showDocument.ts'
import type { Served } from '../documents/ZynPlugin.ts'
import { contentsKey } from './storageKeys.ts'

/** Under this key page scripts, and players of older versions, look for the path of a document. */
const pathKey = async (id: string): Promise<string> => (await ZynStorage.getItem('curConnection')) + id

/** An update of the app may have deleted the file. */
async function findNoted(id: string): Promise<string | undefined> {
  const path = await ZynStorage.getItem(await pathKey(id))
  return path && (await entryAt(path).catch(() => undefined)) ? path : undefined
}

async function note(id: string, path: string): Promise<string> {
  await ZynStorage.setItem(await pathKey(id), path)
  const known = await ZynStorage.getItem(contentsKey)
  if (!readList(known, ':').includes(id)) await ZynStorage.setItem(contentsKey, `${known}${id}:`)
  return path
}

/** What of the contents is still here, as the server wants to be told it. */
export async function existingContents(): Promise<string> {
  const ids = readList(await ZynStorage.getItem(contentsKey), ':')
  const here = await Promise.all(ids.map(async (id) => ((await findNoted(id)) ? `${id}:` : '')))
  return here.join('')
}

const { copies } = onlineEdition
/** What is on its way to the phone, by the ids of its documents. */
const coming = ofUser(() => new Map<string, Promise<string>>())

/** Whoever wants what is coming already waits for that. Where it doesn't come it is fetched for him. */
async function fetchOnce(...[address, document, manner]: Parameters<PhoneCopies['fetch']>): Promise<string> {
  const { id } = document
  const all = coming()
  const path = await unlessEnded(manner?.signal, all.get(id)?.catch(() => undefined) ?? Promise.resolve(undefined))
  manner?.signal?.throwIfAborted()
  if (path) return path
  // The server would unpack an archive for its own viewer, and send nothing.
  const fetched = copies.fetch(`${address}&NO_EXTRACT=true`, document, manner).then((come) => note(id, come))
  all.set(id, fetched)
  return fetched.finally(() => all.delete(id))
}

/** The phone's copies of documents; of these it is also noted by their ids alone where they lie. */
const notedCopies: PhoneCopies = {
  async find(document) {
    const noted = await findNoted(document.id)
    if (noted) return noted
    const path = await copies.find(document)
    return path && note(document.id, path)
  },
  fetch: fetchOnce,
  keep: async (content, document) => note(document.id, await copies.keep(content, document)),
}

/** Packed pages are shown from the first one on. An iPhone has no player for them: there they have a window of their own. */
async function showPages(...[archive, ...more]: Parameters<Edition['openFile']>): Promise<string> {
  const start = `${archive.replace(/\.zip$/i, '')}/index.html`
  if (!(await entryAt(start).catch(() => undefined))) await unpack(archive)
  if (session.device.platform !== 'IOS') return onlineEdition.openFile(start, ...more)
  onPage<(address: string, toolbar: string) => void>('inAppBrow')?.(`dcdetPresentation.html?productName=${start}`, 'false')
  return ''
}

/** What is shown to customers. */
const contentsEdition: Edition = {
  ...onlineEdition,
  fileTypes: [...allFileTypes, ...presentedFilms],
  copies: notedCopies,
  openFile: (address, ...more) => (/\.zip$/i.test(address) ? showPages : onlineEdition.openFile)(address, ...more),
}

/** `title`: what stands over a content while it is shown; a customer has no use for the name of its file. */
export const contentsPlugin = (title?: string): Served => ({
  ...servedAlone(contentsEdition),
  edition: {
    ...contentsEdition,
    openFile: (address, kind, name, ...more) => contentsEdition.openFile(address, kind, title ?? name, ...more),
  },
})
