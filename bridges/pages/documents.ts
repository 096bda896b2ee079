import { ZynAlert } from '../../client/core/frame/popups/ZynAlert.ts'
import { followFile, ZynDownloadInfo } from '../../client/device/downloads/ZynDownloadInfo.ts'
import { copiesFolder } from '../../client/device/files/copiesIn.ts'
import { documentCopies } from '../../client/device/files/documentCopies.ts'
import { getFileURL } from '../../client/device/files/files.ts'
import { errorText, logged } from '../../kit/log.ts'
import { oneByOne } from '../../kit/oneByOne.ts'
import type { FetchManner } from '../../kit/requests/fetchFile.ts'
import { SignedOut } from '../../kit/requests/fetchFile.ts'
import { saveByBrowser } from '../../kit/saveByBrowser.ts'
import { onPage } from '../../kit/window.ts'
import { documentPath } from '../../wire/documents/documentPath.ts'
import { addressOf, fetchFrom } from './deviceFiles.ts'

/** Only on a phone does a page have to name its server. Other pages come from there, in a browser, which saves files by itself. */
const isOnPhone = (): boolean => onPage('_getHostURL') !== undefined

const isThere = (path: string, name: string): Promise<string | undefined> => getFileURL(path, name).catch(() => undefined)

interface Download {
  id: string
  name: string
  type: string
  forced?: boolean
  /** Tells the user how it went. */
  say?: (message: string) => void
  /** Follows how much has come. */
  moved?: FetchManner['moved']
}

/** Its address on the phone; false when it could not be had, nothing where the browser takes it. */
async function fetchOnce({ id, name, type, forced, say, moved }: Download): Promise<string | false | undefined> {
  if (!isOnPhone()) {
    saveByBrowser(documentPath(id, type), name)
    return undefined
  }
  const document = { id, name }
  const known = forced ? undefined : await documentCopies.find(document)
  if (known) {
    say?.('File already exists')
    return known
  }
  try {
    const address = await documentCopies.fetch(addressOf(id), document, { moved })
    say?.(`Downloaded file "${name}"`)
    return address
  } catch (error) {
    console.error(errorText(error))
    if (!(error instanceof SignedOut)) say?.('Download Failed')
    return false
  }
}

/** For the viewer of a component: fetches a document once. */
async function downloadFile(
  ...[id, name, type, isPreview, callback, forced]: [string, string, string, boolean?, ((address: string | false) => void)?, boolean?]
): Promise<void> {
  const say = isPreview ? undefined : (message: string): void => void ZynAlert.showAlert(message)
  const address = await fetchOnce({ id, name, type, forced, say })
  if (address !== undefined && typeof callback === 'function') callback(address)
}

type BatchDownloadItem = Record<'DOC_ID' | 'FILE_NAME' | 'DOC_TYPE', string>

const inTurn = oneByOne()
/** Fetches documents from the end of the list, which is empty when the callback comes. A batch waits for the one before it. */
async function downloadInBatch(items: BatchDownloadItem[] = [], callback?: () => void): Promise<void> {
  await inTurn(async () => {
    const count = items.length
    for (let item = items.pop(); item; item = items.pop()) {
      const { DOC_ID: id, FILE_NAME: name, DOC_TYPE: type } = item
      const address = await fetchOnce({ id, name, type, moved: followFile(name, count - items.length, count) })
      console.log(address === false ? 'File download failed' : 'File downloaded')
    }
    ZynDownloadInfo.setStatus('')
  })
  if (typeof callback === 'function') callback()
}

/** Keeps a picture of the server, once. */
async function downloadFileFromURL(path: string, folderId: string | undefined, fileId: string): Promise<void> {
  const place = folderId ? `${copiesFolder}/${folderId}` : copiesFolder
  const name = `${fileId}.png`
  await logged('documents', 'downloadFileFromURL', async () => (await isThere(place, name)) ?? fetchFrom(path, place, name))
}

interface BrandIndex {
  result?: { status?: string }
  INDEX?: { BRANDS?: Record<'DOWNLOAD_IMG_URL' | 'IMG_FOLDER' | 'BRAND_CODE', string>[] }
}

/** The pictures of all brands, for the presentation player. */
export async function _downloadFiles(index: string): Promise<void> {
  if (!isOnPhone()) return
  const { result, INDEX }: BrandIndex = JSON.parse(index)
  if (result?.status !== 'Success') return
  for (const brand of INDEX?.BRANDS ?? []) await downloadFileFromURL(brand.DOWNLOAD_IMG_URL, brand.IMG_FOLDER, brand.BRAND_CODE)
}

/** Where a document lies that was fetched with these functions, from the app's folder on: players open it there themselves. */
const copyPath = (id: string, name: string): string => documentCopies.path({ id, name })

export const documents = { downloadFile, downloadInBatch, downloadFileFromURL, _downloadFiles, copyPath }
