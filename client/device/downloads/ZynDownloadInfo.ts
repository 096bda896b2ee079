/*
 * Shows the progress of documents and contents in one shared line, which each followed file writes
 * its name and percentage into.
 */
import type { FetchManner } from '../../../kit/requests/fetchFile.ts'
import { fillIn } from '../../../kit/texts/fillIn.ts'
import { sizeText } from '../../../kit/texts/sizeText.ts'
import { text } from '../texts.ts'
import { DownloadInfo } from './DownloadInfo.ts'

/** For documents and contents. */
export const ZynDownloadInfo = new DownloadInfo()

/** Follows one file of several: hand it to its download as `moved`. */
export function followFile(path: string, number: number, count: number): NonNullable<FetchManner['moved']> {
  const name = path.split('/').at(-1) ?? ''
  // The status is set at the first report only; later ones just move the bar, which is absent
  // while the size is unknown.
  let isNamed = false
  return (come, size) => {
    const what = size ? `${name} ${sizeText(size)}` : name
    if (!isNamed) ZynDownloadInfo.setStatus(fillIn(text.downloadingFile, `${number} / ${count}`, what))
    isNamed = true
    ZynDownloadInfo.setPercent(size ? Math.floor((come / size) * 100) : undefined)
  }
}
