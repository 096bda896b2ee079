import { type LinkActionInfoBean, readLinkInfo } from '../details/LinkActionInfoBean.ts'
import { getRowFeedData } from '../records/rowFeedData.ts'

/** What a component dashboard hands over when its user follows a link from a row. */
export interface DashboardLinkRequest {
  linkInfo: Record<string, unknown>
  /** The key values of the row, each followed by ":". */
  pkFieldValue: string
  objName: string
  isAnyRowSelected: boolean
  /** The row as one text. */
  feedData: string
}

export interface DashboardLink {
  link: LinkActionInfoBean
  keys: string
  object: string
  isAnyRowSelected: boolean
  row: Record<string, string>
}

/** Throws when anything is missing, before anything is opened. */
export function readDashboardLink(request: DashboardLinkRequest): DashboardLink {
  const { linkInfo, pkFieldValue, objName, isAnyRowSelected, feedData } = request
  for (const [name, value] of Object.entries({ pkFieldValue, objName, feedData }))
    if (typeof value !== 'string') throw new Error(`A link without its "${name}".`)
  if (typeof isAnyRowSelected !== 'boolean') throw new Error('A link that does not say whether a row is selected.')
  return { link: readLinkInfo(linkInfo ?? {}), keys: pkFieldValue, object: objName, isAnyRowSelected, row: getRowFeedData(feedData) }
}
