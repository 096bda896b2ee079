import { moveDate, readDate, writeDate } from '../../../kit/texts/dates.ts'
import { readObject } from '../../../kit/texts/readObject.ts'
import { type FormMetadata, formMetadata } from '../../../wire/details/formMetadata.ts'
import { type DetailField, type DetailRow, readDetails } from '../../../wire/records/detailXml.ts'
import { session } from '../../core/session.ts'
import { connectionKey } from '../../core/storage/connectionKey.ts'
import { ZynStorage } from '../../core/storage/ZynStorage.ts'
import { layoutKey } from '../../objects/details/layoutKey.ts'
import { ObjDetails } from '../../objects/details/ObjDetails.ts'
import { isOfflineObject } from '../../objects/details/offlineObjects.ts'

/** What the server last put into a new row of a form, and the day on which it did. */
interface Kept {
  day: string
  reply: string
}

const blankKey = (object: string, form: number): string => connectionKey(`${object}_${form}_BLANK_FORM_${session.user.userID}`)
const dayPattern = (): string => session.server.applDateTime || 'dd-MMM-yyyy'
const today = (): string => writeDate(new Date(), dayPattern())
const dayBefore = (date: Date): string => writeDate(moveDate(date, -1, 'days'), dayPattern())

/** Keeps the server's new row for the time without a network, for objects that work offline. */
export async function keepBlankForm(object: string, form: number, reply: string): Promise<void> {
  if (!isOfflineObject(object) || !readDetails(reply, form).length) return
  await ZynStorage.setItem(blankKey(object, form), JSON.stringify({ day: today(), reply } satisfies Kept))
}

/** A new row of a form: what the server last gave for one, else what the form's layout says that it begins with. */
export async function blankForm(object: string, form: number, domID: string): Promise<DetailRow> {
  const kept = await ZynStorage.getItem(blankKey(object, form))
  const fields = readKept(readObject(kept) as Kept | undefined, form) ?? initialFields(await columnsOf(object, form))
  return { form, domID, attributes: {}, fields }
}

const readKept = ({ day, reply }: Partial<Kept> = {}, form: number): DetailRow['fields'] | undefined =>
  day && reply ? readDetails(renewDay(reply, day), form)[0]?.fields : undefined

/**
 * New rows that came on another day: what held that day gets today's date. Far to the west of its user the server still had the day before.
 */
export function renewDay(reply: string, came: string | Date): string {
  const day = typeof came === 'string' ? readDate(came, dayPattern()) : came
  // Where a text begins. Within one the same signs may be another day ("13/1/2027"), or a note's.
  const texts = reply.split(/([>[])/)
  const then = day && [writeDate(day, dayPattern()), dayBefore(day)].find((one) => texts.some((text) => text.startsWith(one)))
  return then ? texts.map((text) => (text.startsWith(then) ? today() + text.slice(then.length) : text)).join('') : reply
}

async function columnsOf(object: string, form: number): Promise<FormMetadata['ColumnObject']> {
  const { scrFlag } = ObjDetails.getObjDetails(object).getFormDetails(form) ?? {}
  const layout = await ZynStorage.getItem(layoutKey(object, form, scrFlag || 'F'))
  return layout ? formMetadata.read(layout).ColumnObject : []
}

/** What the layout of a form says that a new row has in it. */
export function initialFields(columns: FormMetadata['ColumnObject']): Map<string, DetailField> {
  // A date in a layout is the day on which the layout came: today's takes its place. One that is still to come was meant.
  const begin = (initial: string): string => (Number(readDate(initial, dayPattern()) ?? Infinity) < Date.now() ? today() : initial)
  return new Map(columns.map(({ name, initial }) => [name, { value: begin(initial), attributes: {} }]))
}
