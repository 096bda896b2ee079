import { existsSync, readdirSync } from 'node:fs'
import { writeDate } from '../../../kit/texts/dates.ts'
import { type FilterValues, readFilters } from '../../../wire/figures/hosted/filterText.ts'
import { type DataModelRecord, writeDataModelLog, writeOffered, writeScopeFiles } from '../../../wire/lookups/dataModels.ts'
import type { Asked, SessionAnswers } from '../answers.ts'
import { writeIntents } from '../assistant/assistant.ts'
import { days, findObject, recordsFor } from '../businessData.ts'
import type { BusinessObject } from '../businessObject.ts'
import { errorReply } from '../errors.ts'
import { company, companyFolder } from '../readCompany.ts'
import { writeModel } from './lookupModels.ts'

/** Phones may keep what records name: customers, items, but not the orders and shipments of a chain, of which there are too many. Each list is called like its object. */
const named = new Set(company.objects.flatMap(({ forms }) => forms.flatMap(({ columns }) => columns.flatMap(({ object }) => object ?? []))))
const models = company.objects.filter(({ code, chain }) => named.has(code) && !chain)

/** For presentations: each range of goods and its picture, which is also that of the value in lookups. */
const brands = { code: 'brands_index_dm' }
function writeBrands(): string {
  const pictures = `${companyFolder}images/values`
  const names = existsSync(pictures) ? readdirSync(pictures).map((file) => file.replace(/\.\w+$/, '')) : []
  const picture = (name: string): string => `/vetra/CustomMenuImageServlet?fldValue=${encodeURIComponent(name)}`
  return JSON.stringify({
    result: { status: 'Success' },
    INDEX: { BRANDS: names.map((name) => ({ BRAND_CODE: name, IMG_FOLDER: 'brands', DOWNLOAD_IMG_URL: picture(name) })) },
  })
}

/** What the assistant can be asked. */
const intents = { code: 'intent_metadata' }

/** Values that dashboards and invitations offer, as a list to choose from. */
const lists = { ...company.dashboards.lists, ...company.invitations.lists }

/** What can be chosen from: kept value -> its words. */
export const writeList = (list: Record<string, string>): string =>
  JSON.stringify({ DETAILS: Object.entries(list).map(([id, value]) => ({ id, value })) })

const folder = 'resource/scopeData/'
/** Stands in the name of a file before the scope that it is for. */
const ofScope = '~'
const writeScope = (scope = ''): string => (scope ? ofScope + Buffer.from(scope).toString('base64url') : '')
const readScope = (text = ''): FilterValues => readFilters(Buffer.from(text, 'base64url').toString())

/** Only columns that a row has can narrow it. */
const isInScope = (row: object, scope: FilterValues): boolean =>
  Object.entries(scope).every(([name, wanted]) => {
    const value = Object.entries(row).find(([column]) => column.toLowerCase() === name.toLowerCase())?.[1]
    // Reports leave the comma in a value as it is.
    return value === undefined || 'from' in wanted || !wanted.length || [...wanted, wanted.join(',')].includes(String(value))
  })
const validDays = 7

function describe({ code }: Pick<BusinessObject, 'code'>): DataModelRecord {
  const today = new Date()
  const end = new Date(today.getFullYear(), today.getMonth(), today.getDate() + validDays)
  return {
    dataModelName: code,
    lastDownload: writeDate(today, days.format),
    expiraryDate: writeDate(end, days.format),
    scopeValue: '',
    format: 'json',
    validDays: String(validDays),
    isCritical: 'N',
  }
}

/** All of them, or the one that is named. */
function listFiles({ values: { DATA_MODEL_NAME, SCOPE_PARAMS } }: Asked): string {
  const listed = [
    ...models,
    brands,
    intents,
    ...company.dataModels,
    ...(DATA_MODEL_NAME ? Object.keys(lists).map((code) => ({ code })) : []),
  ].filter(({ code }) => !DATA_MODEL_NAME || code === DATA_MODEL_NAME)
  if (!listed.length) return errorReply.named('E', `There is no data model "${DATA_MODEL_NAME}".`)
  return writeScopeFiles({
    files: listed.slice(0, DATA_MODEL_NAME ? 1 : undefined).map(({ code }) => `/vetra/${folder}${code}${writeScope(SCOPE_PARAMS)}.json`),
    log: writeDataModelLog(listed.map(describe)),
  })
}

/** The records of an object: the key, what it is called, and the columns of its list. */
function sendRows({ visitor, values: { file = '' } }: Asked): string {
  const [name = '', scope] = file.replace(/\.json$/, '').split(ofScope)
  if (name === brands.code) return writeBrands()
  if (name === intents.code) return writeIntents()
  const forLookups = company.dataModels.find(({ code }) => code === name)
  if (forLookups) return writeModel(forLookups, visitor, (row) => isInScope(row, readScope(scope)))
  const object = findObject(name)
  if (!object || !models.includes(object)) {
    const list = Object.hasOwn(lists, name) ? lists[name]! : undefined
    return list ? writeList(list) : errorReply.named('E', `There is no file "${file}".`)
  }
  const records = recordsFor(visitor, object.code)
  const title = object.forms[0]!.columns.find(({ key }) => !key)?.name ?? ''
  const rows = records.rows().filter((row) => isInScope(row, readScope(scope)))
  return JSON.stringify({ DETAILS: rows.map((row) => ({ id: records.company.keyOf(row), value: row[title], ...row })) })
}

/** What a phone may keep to work without a network. */
export const dataModels: SessionAnswers = {
  'RIADataSyncServlet DATAMODEL_LOG': () =>
    writeOffered({
      log: writeDataModelLog(models.map(describe)),
      objects: company.objects.flatMap(({ offline, code }) => (offline ? code : [])).join(','),
    }),
  'RIADataSyncServlet DOWNLOAD_DATAMODELS': listFiles,
  [folder]: sendRows,
}
