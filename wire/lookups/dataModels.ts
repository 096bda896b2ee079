import { checkNull } from '../../kit/texts/checkNull.ts'
import { readList } from '../../kit/texts/lists.ts'
import { elementsOf, readXml, textOf, writeXml } from '../../kit/texts/xml.ts'
import type { Exchange } from '../exchange.ts'

/** A named data set that a phone may keep. */
export interface DataModelRecord {
  dataModelName: string
  lastDownload: string
  /** Limits its rows. */
  scopeValue: string
  /** Of its file. */
  format: string
  validDays: string
  /** In the application's date pattern; empty for one that never expires. */
  expiraryDate: string
  isCritical: string
}

const elements: Readonly<Record<keyof DataModelRecord, string>> = {
  dataModelName: 'data_model_name',
  lastDownload: 'download_date',
  scopeValue: 'scope_value',
  format: 'format',
  validDays: 'valid_days',
  expiraryDate: 'expirary_date',
  isCritical: 'is_critical',
}
const fields = Object.entries(elements) as [keyof DataModelRecord, string][]

export const readDataModelLog = (log: string): DataModelRecord[] =>
  elementsOf(readXml(log), 'Detail').map(
    (one) => Object.fromEntries(fields.map(([field, name]) => [field, textOf(one, name).trim()])) as never,
  )

export const writeDataModelLog = (records: readonly DataModelRecord[]): string =>
  writeXml('Root', records.map((one) => writeXml('Detail', Object.fromEntries(fields.map(([field, name]) => [name, one[field]])))).join(''))

const request = (action: string, application: string): Record<string, string> => ({
  ACTION: action,
  APPL_NAME: application.toUpperCase(),
  IS_MOBILE: 'true',
  dummyInt: String(Math.random()),
})

/** What the user may keep: the log itself, and the names of the objects that work without a network. */
interface Offered {
  log: string
  objects: string
}
const betweenLogAndObjects = '~@!~'

export const dataModelLog: Exchange<object, Offered> = {
  needs: 'proof',
  method: 'POST',
  path: '/vetra/RIADataSyncServlet',
  parameters: (_, { application, common }) => ({ ...request('DATAMODEL_LOG', application), ...common }),
  read(text) {
    const [log = '', objects] = text.split(betweenLogAndObjects)
    if (objects === undefined) throw new Error('No log of data models.')
    return { log: log.trim(), objects: objects.trim() }
  },
}
export const writeOffered = ({ log, objects }: Offered): string => log + betweenLogAndObjects + objects

/** Where the files of data models lie, below the server's address, and what is new in the log. */
interface ScopeFiles {
  files: string[]
  log: string
}
const betweenFilesAndLog = '~#'

/** All that the user may keep, or the one that is named. */
export const scopeFiles: Exchange<{ name: string; scopeParameters: string }, ScopeFiles> = {
  needs: 'proof',
  method: 'POST',
  path: '/vetra/RIADataSyncServlet',
  parameters: ({ name, scopeParameters }, { application }) => ({
    ...request('DOWNLOAD_DATAMODELS', application),
    DATA_MODEL_NAME: name,
    SCOPE_PARAMS: scopeParameters,
  }),
  read(text) {
    const [paths = '', log] = text.split(betweenFilesAndLog)
    const files = readList(checkNull(paths.trim()))
    // Without a log the whole text names a file.
    if (log === undefined && !files.every((path) => /\.\w+$/.test(path))) throw new Error('No files of data models.')
    return { files, log: log?.trim() ?? '' }
  },
}
export const writeScopeFiles = ({ files, log }: ScopeFiles): string => files.join(',') + betweenFilesAndLog + log

/**
 * The rows of a data model, as JSON, by the path that the server has named. An empty file has none. What lies there besides lists of rows has
 * layouts of its own, but is never a mere message.
 */
export const scopeFile: Exchange<{ path: string }, string> = {
  needs: 'proof',
  method: 'GET',
  path: ({ path }) => scopeFilePath(path),
  parameters: () => ({}),
  read(text) {
    if (!text.trim()) return '[]'
    if (isMessage(JSON.parse(text))) throw new Error('No rows of a data model.')
    return text
  },
}

const isMessage = (model: unknown): boolean =>
  !(model instanceof Object) ||
  (!Array.isArray(model) && Object.keys(model).length > 0 && Object.values(model).every((one) => typeof one === 'string'))

/** Always below the server, whatever the path begins with. */
const scopeFilePath = (path: string): string => encodeURI(`/${path.trim().replace(/^\/+/, '')}`)
