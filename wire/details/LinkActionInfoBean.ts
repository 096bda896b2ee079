/** A way from a record to another object, page or report. All values are texts. */
export interface LinkActionInfoBean {
  targetObject: string
  /** Of the object that carries the link; "1" is the header form. */
  formNo: string
  title: string
  linkUri: string
  /** "1" view, "2" edit, "3" report, "4" add, "6" process, "A" a screen of the component host, "P" a pop-up label; anything else is the server's own. */
  linkType: string
  linkArg: string
  linkForm: string
  updateFlag: string
  rightsChar: string
  image: string
  showInSidePanel: string
  showConfirm: string
  displayMode: string
  lineNo: string
  recordSpecific: string
  linkID: string
  /** The field that the link is bound to. */
  fieldName: string
  /** "Y": runs by itself when the record opens. */
  autoInvoke: string
}

export const isHostLink = ({ linkType }: Pick<LinkActionInfoBean, 'linkType'>): boolean => linkType.trim().toUpperCase() === 'A'

/**
 * Shows rows over the open record: of `targetObject`, or of the sub-form `linkForm` where no object is named. `linkArg` says which of them
 * ("works_for==:cust_code:"); all, when it is empty.
 */
export const isPopupLabel = ({ linkType }: Pick<LinkActionInfoBean, 'linkType'>): boolean => linkType.trim().toUpperCase() === 'P'

/** The children of a "link" element: they are read by their place, so all seventeen are written, also the two that nobody reads here. */
export const linkChildren = [
  ...(['targetObject', 'linkForm', 'title', 'linkUri', 'linkType', 'linkArg', 'updateFlag', 'rightsChar', 'image'] as const),
  ...(['showInSidePanel', undefined, undefined, 'showConfirm', 'displayMode', 'lineNo', 'recordSpecific', 'linkID'] as const),
]

export function readLink(element: Element): LinkActionInfoBean {
  const attribute = (name: string): string => element.getAttribute(name)?.trim() ?? ''
  const read = linkChildren.flatMap((name, place) => (name ? [[name, element.children[place]?.textContent?.trim() ?? '']] : []))
  return {
    ...Object.fromEntries(read),
    formNo: attribute('formNo'),
    fieldName: attribute('fieldName'),
    autoInvoke: attribute('autoInvoke'),
  } as LinkActionInfoBean
}

/** Each value and the key under which dashboards send it; they send all of them, as texts. */
const linkInfoKeys = {
  targetObject: 'TargetObject',
  formNo: 'FormNo',
  title: 'LinkTitle',
  linkUri: 'LinkUri',
  linkType: 'LinkType',
  linkArg: 'LinkArg',
  linkForm: 'LinkForm',
  updateFlag: 'UpdateFlag',
  rightsChar: 'RightsChar',
  image: 'Image',
  showInSidePanel: 'ShowInPanel',
  showConfirm: 'ShowConfirm',
  displayMode: 'DisplayMode',
  lineNo: 'LineNo',
  recordSpecific: 'RecordSpecific',
  linkID: 'linkId',
  fieldName: 'FieldName',
  autoInvoke: 'AutoInvoke',
} satisfies Record<keyof LinkActionInfoBean, string>

/** The same record out of a dashboard's "linkInfo". */
export function readLinkInfo(info: Record<string, unknown>): LinkActionInfoBean {
  const values = Object.entries(linkInfoKeys).map(([name, key]) => {
    const value = info[key]
    if (typeof value !== 'string') throw new Error(`A link without its "${key}".`)
    return [name, value]
  })
  return Object.fromEntries(values) as LinkActionInfoBean
}

/** All of those values, as texts: some servers write "4" as a number, and leave out what is empty. Pages may read the shortcut, too. */
export const writeLinkInfo = (info: Readonly<Record<string, unknown>>): Record<string, string> =>
  Object.fromEntries([...Object.values(linkInfoKeys), 'ShortcutChar'].map((key) => [key, String(info[key] ?? '')]))
