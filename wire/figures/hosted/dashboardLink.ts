import { type LinkActionInfoBean, readLinkInfo, writeLinkInfo } from '../../details/LinkActionInfoBean.ts'
import { getRowFeedData, writeRowFeedData } from '../../records/rowFeedData.ts'

/** What a component dashboard hands over when its user follows a link from a row. */
export interface DashboardLinkRequest {
  linkInfo: Record<string, unknown>
  /** The key values of the row, each followed by ":". */
  pkFieldValue: string
  objName: string
  isAnyRowSelected: boolean
  /** The row as one text, for scripts of before. */
  feedData: string
  /** The row itself, which counts where it is there. */
  row?: Readonly<Record<string, string>>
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
  const { linkInfo, pkFieldValue, objName, isAnyRowSelected, feedData, row } = request
  for (const [name, value] of Object.entries({ pkFieldValue, objName, feedData }))
    if (typeof value !== 'string') throw new Error(`A link without its "${name}".`)
  if (typeof isAnyRowSelected !== 'boolean') throw new Error('A link that does not say whether a row is selected.')
  return {
    link: readLinkInfo(linkInfo ?? {}),
    keys: pkFieldValue,
    object: objName,
    isAnyRowSelected,
    row: { ...(row ?? getRowFeedData(feedData)) },
  }
}

const textOf = (value: unknown): string =>
  value === null || value === undefined ? '' : value instanceof Object ? JSON.stringify(value) : String(value)

/** The columns of a row that make the key of the record to which a link leads: "cust_code.customer,site.site". */
export const columnsOfKey = ({ LinkArg }: Readonly<Record<string, unknown>>): string[] =>
  textOf(LinkArg)
    .split(',')
    .map((item) => item.split('.')[0]!.trim())
    .filter(Boolean)

/** `link` as the dashboard's server describes it; without a row it leads to no record. */
export function writeDashboardLink(
  link: Readonly<Record<string, unknown>>,
  given: Readonly<Record<string, unknown>> | undefined,
  objName: string,
): DashboardLinkRequest {
  const row = given && Object.fromEntries(Object.entries(given).map(([name, value]) => [name, textOf(value)]))
  return {
    linkInfo: writeLinkInfo(link),
    objName,
    isAnyRowSelected: true,
    pkFieldValue: row
      ? columnsOfKey(link)
          .map((column) => `${row[column] ?? ''}:`)
          .join('')
      : '',
    feedData: row ? writeRowFeedData(row) : '',
    row,
  }
}
