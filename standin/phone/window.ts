import { makeDownloadFolder } from './files.ts'

interface Phone {
  answers: Record<string, unknown>
  exec: Exec
}

type Heard = (answer: unknown) => void
type Exec = (success: Heard, failure: Heard, service: string, action: string, args: unknown[]) => void

/** The scanner of Android phones, which is an object of the page. */
const scanBy =
  (exec: Exec) =>
  (options: unknown, success: Heard, failure: Heard): void =>
    exec((read) => success((read as { text: string }).text), failure, 'BarcodeScanner', 'scan', [options])

interface Page extends Window {
  standinPhone?: Partial<Phone>
  webkitRequestFileSystem?: unknown
  webkitResolveLocalFileSystemURL?: unknown
}

/** The phone under its own name, for tests, and what the client looks for on a phone. */
export function putOnPage<Played extends Phone>(phone: Played): Played {
  const page: Page = window
  Object.assign(phone.answers, page.standinPhone?.answers)
  Object.assign(page, { standinPhone: phone, phoneBridge: { exec: phone.exec }, cloudSky: { zBar: { scan: scanBy(phone.exec) } } })
  // The browser's own files, under the names of the phone's plugin. Browsers that have none play a phone without storage.
  if (page.webkitRequestFileSystem) {
    Object.assign(page, {
      requestFileSystem: page.webkitRequestFileSystem,
      resolveLocalFileSystemURL: page.webkitResolveLocalFileSystemURL,
    })
    makeDownloadFolder().catch(console.error)
  }
  return phone
}
