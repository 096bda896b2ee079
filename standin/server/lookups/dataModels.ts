import { existsSync, readdirSync } from 'node:fs'
import { writeDate } from '../../../kit/texts/dates.ts'
import { type DataModelRecord, writeDataModelLog, writeOffered, writeScopeFiles } from '../../../wire/lookups/dataModels.ts'
import type { Asked, SessionAnswers } from '../answers.ts'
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

const folder = 'resource/scopeData/'
const validDays = 7

function describe({ code }: Pick<BusinessObject, 'code'>): DataModelRecord {
  const today = new Date()
  const end = new Date(today.getFullYear(), today.getMonth(), today.getDate() + validDays)
  return {
    ...{ dataModelName: code, lastDownload: writeDate(today, days.format), expiraryDate: writeDate(end, days.format) },
    ...{ scopeValue: '', format: 'json', validDays: String(validDays), isCritical: 'N' },
  }
}

/** All of them, or the one that is named. */
function listFiles({ values: { DATA_MODEL_NAME } }: Asked): string {
  const listed = [...models, brands, ...company.dataModels].filter(({ code }) => !DATA_MODEL_NAME || code === DATA_MODEL_NAME)
  if (!listed.length) return errorReply.named('E', `There is no data model "${DATA_MODEL_NAME}".`)
  return writeScopeFiles({ files: listed.map(({ code }) => `/vetra/${folder}${code}.json`), log: writeDataModelLog(listed.map(describe)) })
}

/** The records of an object: the key, what it is called, and the columns of its list. */
function sendRows({ visitor, values: { file = '' } }: Asked): string {
  if (file === `${brands.code}.json`) return writeBrands()
  const name = file.replace(/\.json$/, '')
  const forLookups = company.dataModels.find(({ code }) => code === name)
  if (forLookups) return writeModel(forLookups, visitor)
  const object = findObject(name)
  if (!object || !models.includes(object)) return errorReply.named('E', `There is no file "${file}".`)
  const records = recordsFor(visitor, object.code)
  const title = object.forms[0]!.columns.find(({ key }) => !key)?.name ?? ''
  return JSON.stringify({ DETAILS: records.rows().map((row) => ({ id: records.company.keyOf(row), value: row[title], ...row })) })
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
