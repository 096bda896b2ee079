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
  const title = isMarkup(template) ? cleanMarkup(getStoredHtmlTitle(row, template)) : getFeedDisplayTitle(row, template)
  return { lines: [title], iconWords: first || second }
}

/** The title of a wizard's entry: whom it is about, or the day and what was done. Nothing where it says none of that. */
function ofWizard(row: Row): OfflineTitle | undefined {
  const { strg_name = '', locality_descr = '', speciality_descr = '', event_date = '', activity_descr = '' } = row
  const place = [locality_descr, speciality_descr].filter(Boolean).join(', ')
  if (strg_name) return { lines: [strg_name, place], iconWords: strg_name }
  return event_date || activity_descr
    ? { lines: [`${event_date}-${activity_descr}`, locality_descr], iconWords: activity_descr }
    : undefined
}

export function offlineTitle({ finish, objectType, survey }: StoredTransaction): OfflineTitle {
  if (survey) return { lines: [surveyName(survey)], iconWords: surveyName(survey) }
  const row = readRow(finish.details)
  const known = objectType.toUpperCase() === 'W' ? ofWizard(row) : undefined
  return known ?? byTemplate(row, checkNull(keyValueStore.get(`${finish.object}_OFFLINE-DISPMETADATA`)))
}
