/*
 * Opens a server page for the chosen records through a function that the surrounding page
 * supplies.
 */
import { onPage } from '../../../kit/window.ts'
import type { ActionInfoBean } from '../../../wire/details/ActionInfoBean.ts'
import { templatePath } from '../../../wire/records/templatePath.ts'
import { serverPage } from '../../core/requests/address.ts'
import { session } from '../../core/session.ts'
import type { Acted } from './Acted.ts'

/** In a window of its own, where the user finds the file. */
export function downloadTemplate({ entry, records }: Acted, { objContext: context }: ActionInfoBean): void {
  // Both lists follow the order of the records, so the first names belong to the first key.
  // Without records both are empty strings.
  const [keyNames, keys] = [records.map((record) => record.keyNames).join(','), records.map((record) => record.key).join(',')]
  const path = templatePath({ object: entry.name, userCode: session.user.userID, context, keyNames, keys })
  // Where the page has no such function, nothing happens.
  onPage<(address: string) => void>('inAppBrow')?.(serverPage(path) ?? '')
}
