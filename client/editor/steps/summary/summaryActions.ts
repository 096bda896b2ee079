import { onPage } from '../../../../kit/window.ts'
import type { ActionInfoBean } from '../../../../wire/details/ActionInfoBean.ts'
import type { LinkActionInfoBean } from '../../../../wire/details/LinkActionInfoBean.ts'
import { findDetails } from '../../../../wire/records/detailXml.ts'
import { downloadPath } from '../../../../wire/records/summary.ts'
import { currentPage } from '../../../core/frame/pages.ts'
import { serverPage } from '../../../core/requests/address.ts'
import { session } from '../../../core/session.ts'
import { ZynLinkContainer } from '../../../feeds/list/ZynLinkContainer.ts'
import type { Acted } from '../../../objects/actions/Acted.ts'
import { followLink } from '../../../objects/actions/followLink.ts'
import { runAction } from '../../../objects/actions/runAction.ts'
import { keyFieldNames } from '../../../objects/record/keyInfo.ts'
import { updateRowFormDataMap } from '../../../objects/record/rowFormDataMap.ts'
import { recordInWords } from '../../rows/formColumns.ts'
import type { Finished } from './Finished.ts'
import { performOfflineAction } from './performOfflineAction.ts'

/** The finished record. What still waits on this phone has no key. */
export function finishedRecord({ editor, booked, editorId, summary }: Finished): Acted {
  const { entry, details } = editor
  const key = booked ? booked.key.replace(/:?$/, ':') : ''
  const record = { key, keyNames: keyFieldNames(details), data: setXMLDataToMap(summary) }
  // In a page around the client this record is all that there is: what follows takes its place.
  const from = session.entryFormComponent ? () => currentPage()?.from : currentPage
  return { entry: entry.object, details, editorId, records: [record], inWords: recordInWords(editor), from }
}

const setXMLDataToMap = (xml: string): Record<string, string> => findDetails(xml, 1).reduce(updateRowFormDataMap, {})

/**
 * Gives the summary up for what follows. A page around the client would go on at once: there the summary stays until something else takes
 * its place, or its user closes it.
 */
const makeWay = ({ editor }: Finished): void => {
  if (!session.entryFormComponent) editor.leave()
}

/** Opens the record, or a new one, over the page that this one was opened from; or has the server do something with it. */
export async function performSummaryAction(finished: Finished, action: ActionInfoBean): Promise<void> {
  const { editor } = finished
  let isDone = false
  await runAction(finishedRecord(finished), action, {
    opening: () => makeWay(finished),
    // While the server refuses, the summary stays: there may be something else to do.
    done(_, change) {
      const isDeleted = action.title.trim() === 'Delete'
      if (isDeleted && editor.entry.offline) void performOfflineAction(editor)
      isDone = true
      makeWay(finished)
      return (isDeleted || change !== undefined) && currentPage() instanceof ZynLinkContainer
    },
  })
  if (isDone && session.entryFormComponent) editor.leave()
}

/** "Back" leads from there to where the record was opened, or to its summary where there is nothing else. */
export async function performLinkAction(finished: Finished, link: LinkActionInfoBean): Promise<void> {
  makeWay(finished)
  await followLink({ ...finishedRecord(finished), from: currentPage }, link)
}

/** The record as a file. */
export function download(finished: Finished, action: ActionInfoBean): void {
  const { entry, records } = finishedRecord(finished)
  const path = downloadPath({ object: entry.name, keys: records[0]!.key, action })
  makeWay(finished)
  onPage<(address: string) => void>('inAppBrow')?.(serverPage(path) ?? '')
}
