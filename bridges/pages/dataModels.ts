import { ZynDMHandler } from '../../client/device/dataModels/ZynDMHandler.ts'
import { errorText, logged } from '../../kit/log.ts'
import { onPage } from '../../kit/window.ts'
import { getIndexData } from '../phone/presentationPlayer.ts'
import { _downloadFiles } from './documents.ts'

/** As components ask for a data model: names and pairs stand between "&". */
interface DataModelRequest {
  dataModelName: string
  /** Under which the caller knows the reply. */
  datasourceKey: string
  scopeParams?: string
  /** The names of those parameters for which the phone keeps a copy of its own. */
  scopeKey?: string
  isRefresh?: boolean
}

/** The name of the phone's copy that a request means: "A=1~2&C=4". */
function getScopeKey(scopeKey = '', scopeParams = ''): string {
  const names = scopeKey.split('&')
  const pairs = scopeParams.split('&').map((pair) => pair.split('='))
  return pairs
    .flatMap(([name = '', value]) => (name && value !== undefined && names.includes(name) ? `${name}=${value.replaceAll('/', '~')}` : []))
    .join('&')
}

type Provider = (...asked: [string, string, string, boolean, (rows: string) => void, (error: string) => void]) => void

/** Hands over the rows as JSON, be it an empty list. Where there is no such data model, that is a failure. */
const getDefaultDataModel: Provider = (name, scopeKey, scopeParameters, refresh, success, failure) => {
  const missing = (): void => failure(`There is no data model "${name}".`)
  ZynDMHandler.getDataModel(name, scopeKey, scopeParameters.replace(/&$/, ''), refresh).then(
    (rows) => (rows ? success(rows) : missing()),
    (error) => failure(errorText(error)),
  )
}

const findProvider = (): Provider | undefined => onPage<Provider>('datamodel.getDefaultDataModel')

function callDataModel(
  { dataModelName, datasourceKey, scopeParams = '', scopeKey, isRefresh = false }: DataModelRequest,
  loadFromDM: (key: string, rows: string) => void,
  loadFromServer: () => void,
): void {
  const ask = findProvider()
  const take = (rows: string): void => loadFromDM(datasourceKey, rows)
  if (ask) ask(dataModelName, getScopeKey(scopeKey, scopeParams), `${scopeParams}&`, isRefresh, take, () => loadFromServer())
  else loadFromServer()
}

/** The presentation player asks for the brands: their pictures are fetched while it reads them. */
function callPresDataModel(isRefresh = false): void {
  const take = (index: string): void => {
    void logged('dataModels', '_downloadFiles', () => _downloadFiles(index))
    void logged('dataModels', 'getIndexData', () => getIndexData(index))
  }
  findProvider()?.('brands_index_dm', '', '&', isRefresh, take, console.error)
}

/** The data models of the client, as components and the presentation player ask for them. */
export const dataModels = { datamodel: { getDefaultDataModel }, getScopeKey, callDataModel, callPresDataModel }
