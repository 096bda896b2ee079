import { keyValueStore } from '../../../kit/stores/keyValueStore.ts'
import { byName } from '../../../kit/texts/byName.ts'
import { checkNull } from '../../../kit/texts/checkNull.ts'
import { cleanMarkup } from '../../../kit/texts/markup.ts'
import { readArray } from '../../../kit/texts/readObject.ts'
import { leavesOf } from '../../../kit/texts/xml.ts'
import { readRows } from '../../../wire/records/detailXml.ts'
import { surveyName } from '../../../wire/surveys/surveys.ts'
import type { Descriptor } from '../../fields/Descriptor.ts'
import { type Columns, columnsOf } from '../../fields/describeFields.ts'
import { inWords } from '../../fields/wordsFor.ts'
import { downloadFormMetadata } from '../../objects/details/formMetadata.ts'
import { comingOptions } from '../../objects/details/listOptions.ts'
import { ObjDetails } from '../../objects/details/ObjDetails.ts'
import { loadObjDetails } from '../../objects/details/objectDetails.ts'
import { getFeedDisplayTitle, getStoredHtmlTitle, isMarkedUp, titleFields } from '../../objects/titles/feedTitles.ts'
import type { StoredTransaction } from '../queue/StoredTransaction.ts'

/** What a stored transaction is called in the list, and the words for its picture. */
export interface OfflineTitle {
  lines: (string | Node)[]
  iconWords: string
}

type Row = Readonly<Record<string, string>>

/** Field -> value, of the first row that has it. */
function readRow(details: string): Row {
  const row = byName<string>()
  for (const { nodeName, textContent } of leavesOf(readRows(details))) row[nodeName] ??= checkNull(textContent).trim()
  return row
}

const templateKey = (object: string): string => `${object}_OFFLINE-DISPMETADATA`
const columnsKey = (object: string): string => `${object}_OFFLINE-COLUMNS`

/** From this the records of an object take their names while they wait, also when nobody has opened the object since the start. */
export async function keepTitle(object: string): Promise<void> {
  const details = ObjDetails.getObjDetails(object)
  const form = details.object.feedForm || '1'
  const template = details.getFormDetails(form)?.dispMetadata.trim()
  if (!template) return
  keyValueStore.set(templateKey(object), template)
  const answer = await downloadFormMetadata(details, form, 'transaction', { busy: false })
  if (answer.kind !== 'reply') return
  await comingOptions(answer.reply)
  const columns = columnsOf(answer.reply, details, Number(form))
  keyValueStore.set(columnsKey(object), JSON.stringify(titleFields(template).flatMap((name) => columns.get(name) ?? [])))
}

/** A phone that went off may have had no time to keep the titles of an object. True: they are known now. */
export async function findTitle(object: string): Promise<boolean> {
  const isKnown = (): boolean => keyValueStore.get(templateKey(object)) !== null
  if (isKnown()) return false
  await loadObjDetails(object, undefined, { busy: false, unattended: true })
  await keepTitle(object)
  return isKnown()
}

const keptColumns = (object: string): Columns =>
  new Map((readArray(keyValueStore.get(columnsKey(object)) ?? '') as Descriptor[]).map((column) => [column.name, column]))

function byTemplate(row: Row, template: string): OfflineTitle {
  if (!template.trim()) return { lines: ['-'], iconWords: '' }
  const [first = '', second = ''] = titleFields(template).map((field) => row[field] ?? '')
  const iconWords = first || second
  if (isMarkedUp(template)) return { lines: [cleanMarkup(getStoredHtmlTitle(row, template))], iconWords }
  const title = getFeedDisplayTitle(row, template)
  // What stands after the first value joins nothing without it: ", 01-Jan-2027".
  return { lines: [first ? title : title.replace(/^[\s,;:·–-]+/, '')], iconWords }
}

/** The title of a wizard's entry: whom it is about, or the day and what was done. Nothing where neither is known: a day has many entries. */
function ofWizard(row: Row): OfflineTitle | undefined {
  const { strg_name = '', locality_descr = '', speciality_descr = '', event_date = '', activity_descr = '' } = row
  const place = [locality_descr, speciality_descr].filter(Boolean).join(', ')
  if (strg_name) return { lines: [strg_name, place], iconWords: strg_name }
  if (!activity_descr) return undefined
  return { lines: [[event_date, activity_descr].filter(Boolean).join('-'), locality_descr], iconWords: activity_descr }
}

export function offlineTitle({ finish, objectType, survey }: StoredTransaction): OfflineTitle {
  if (survey) return { lines: [surveyName(survey)], iconWords: surveyName(survey) }
  const template = checkNull(keyValueStore.get(templateKey(finish.object)))
  const row = inWords(readRow(finish.details), template, keptColumns(finish.object))
  if (objectType.toUpperCase() !== 'W') return byTemplate(row, template)
  return ofWizard(row) ?? byTemplate(row, template || (row.event_date ? '{event_date}' : ''))
}
