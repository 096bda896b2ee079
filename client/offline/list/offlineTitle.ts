import { keyValueStore } from '../../../kit/stores/keyValueStore.ts'
import { byName } from '../../../kit/texts/byName.ts'
import { checkNull } from '../../../kit/texts/checkNull.ts'
import { cleanMarkup } from '../../../kit/texts/markup.ts'
import { readRows } from '../../../wire/records/detailXml.ts'
import { surveyName } from '../../../wire/surveys/surveys.ts'
import { getFeedDisplayTitle, getStoredHtmlTitle, isMarkup, titleFields } from '../../objects/titles/feedTitles.ts'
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
  for (const element of readRows(details)?.getElementsByTagName('*') ?? [])
    if (!element.firstElementChild) row[element.nodeName] ??= checkNull(element.textContent).trim()
  return row
}

function byTemplate(row: Row, template: string): OfflineTitle {
  if (!template.trim()) return { lines: ['-'], iconWords: '' }
  const [first = '', second = ''] = titleFields(template).map((field) => row[field] ?? '')
  const iconWords = first || second
  if (isMarkup(template)) return { lines: [cleanMarkup(getStoredHtmlTitle(row, template))], iconWords }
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
  const row = readRow(finish.details)
  const template = checkNull(keyValueStore.get(`${finish.object}_OFFLINE-DISPMETADATA`))
  if (objectType.toUpperCase() !== 'W') return byTemplate(row, template)
  return ofWizard(row) ?? byTemplate(row, template || (row.event_date ? '{event_date}' : ''))
}
