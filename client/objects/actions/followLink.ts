import { columnValue } from '../../../kit/texts/columnOf.ts'
import { isSameName } from '../../../kit/texts/isSameName.ts'
import { readList } from '../../../kit/texts/lists.ts'
import { readObject } from '../../../kit/texts/readObject.ts'
import { isHostLink, isPopupLabel, type LinkActionInfoBean } from '../../../wire/details/LinkActionInfoBean.ts'
import { isYes } from '../../../wire/flags.ts'
import { ZynAlert } from '../../core/frame/popups/ZynAlert.ts'
import { canOpen, openScreen, type Screens } from '../../core/screens.ts'
import { entryOf } from '../details/entryOf.ts'
import type { ObjDetails } from '../details/ObjDetails.ts'
import { text } from '../texts.ts'
import type { Acted, ActedRecord } from './Acted.ts'
import { canOpenHostLink, openHostLink } from './hostLink.ts'

/** By the kind of a link. */
const editorModes: Record<string, Screens['editor']['mode']> = { 1: 'V', 2: 'E', 4: 'A' }
const reports = '3'
const processes = '6'

/** `from`: the object whose link it is. Links that aren't for one record lead to the list of another. */
export function canFollow(link: LinkActionInfoBean, from: ObjDetails): boolean {
  const { linkType, targetObject, recordSpecific } = link
  if (isHostLink(link)) return canOpenHostLink(link)
  // A popup label tells of a record that stands open.
  if (isPopupLabel(link)) return false
  const kind = linkType.trim()
  if (editorModes[kind]) return canOpen('editor') && (from.canAdd || !beginsRecord(link, from.name))
  if (!targetObject.trim()) return false
  return kind === reports ? canOpen('editor') : !isYes(recordSpecific)
}

/** Whether a link leads to the object that has it. */
export const leadsToOwn = ({ targetObject }: LinkActionInfoBean, object: string): boolean =>
  !targetObject.trim() || isSameName(targetObject.trim(), object)

export const beginsRecord = (link: LinkActionInfoBean, object: string): boolean =>
  editorModes[link.linkType.trim()] === 'A' && leadsToOwn(link, object)

/** The first record is the one that a link starts from. */
export async function followLink({ entry, records, from, mode: isOpen }: Acted, link: LinkActionInfoBean): Promise<void> {
  const page = from()
  // Its argument is the component's input, and names no key columns.
  if (page && isHostLink(link)) {
    const query = fillInput(link.linkArg, records[0])
    return query === undefined ? ZynAlert.showAlert(text.noRowSelected) : openHostLink({ entry, left: page.left }, { ...link, query })
  }
  const mode = editorModes[link.linkType.trim()]
  const name = link.targetObject.trim()
  const isProcess = link.linkType.trim() === processes
  const object = leadsToOwn(link, entry.name)
    ? entry
    : isProcess
      ? { name, type: 'P', title: link.title, id: '' }
      : await entryOf(name, link.title)
  if (!object) return
  // What the record says narrows the report, where it has a criterion of that name.
  if (link.linkType.trim() === reports)
    return openScreen('editor', { object: { ...object, type: 'R' }, mode: 'A', preset: { ...records[0]?.data } }, page)
  if (isProcess) return openScreen('editor', { object: { ...object, type: 'P' }, mode: 'A' }, page)
  if (!mode) return openScreen('object', { object }, page)
  // Who adds something else while he is busy with a record keeps that in sight.
  if (mode === 'A') return openScreen('editor', { object, mode, beside: isOpen !== undefined && !beginsRecord(link, entry.name) }, page)
  const keys = records[0] ? linkedKey(entry.name, link, records[0]) : ''
  // A new record has no key yet, and may lack that of its customer.
  if (!/[^:\s]/.test(keys)) return ZynAlert.showAlert(text.noRowSelected)
  await openScreen('editor', { object, mode, keys }, page)
}

/**
 * The key of the record to which a link leads. Of "cust_code.x,site.y" the columns are what stands before each point: an order knows
 * the key of its customer. Where it doesn't there is none: the number of the order may be that of another customer. A link that names no
 * column, and one to its own object, is for the record itself.
 */
export function linkedKey(object: string, link: LinkActionInfoBean, { key, data }: ActedRecord): string {
  const columns = readList(link.linkArg).map((item) => item.split('.')[0]!.trim())
  if (leadsToOwn(link, object) || !columns.some(Boolean)) return key
  const values = columns.map((column) => columnValue(data, column))
  return values.includes(undefined) ? '' : values.map((value) => `${value}:`).join('')
}

/** The input of a component, in which ":cust_code:" alone stands for that value of the record; nothing where it wants one and there is none. */
function fillInput(linkArg: string, record?: ActedRecord): string | undefined {
  if (!readObject(linkArg)) return linkArg
  let isMissing = false
  const filled = JSON.parse(linkArg, (_, value: unknown) => {
    const [, column] = typeof value === 'string' ? (/^:([^:]+):$/.exec(value) ?? []) : []
    if (!column) return value
    isMissing ||= !record
    return (record && columnValue(record.data, column)) ?? ''
  })
  return isMissing ? undefined : JSON.stringify(filled)
}
