import { concatWith, from, map, type Observable, of } from 'rxjs'
import { errorText } from '../../../kit/log.ts'
import { lookupAt } from '../../../wire/lookups/lookup.ts'
import { type DataModel, readDataModel } from '../../../wire/lookups/readDataModel.ts'
import { askServer } from '../askServer.ts'
import { DatamodelService, isPlaceholder } from './DatamodelService.ts'

export type PophelpReply =
  { kind: 'loading' } | { kind: 'failed'; reason: string } | ({ kind: 'rows' } & Pick<DataModel, 'rows' | 'filter'>)

/** Which rows of a data model are wanted, and the names by which the phone tells its copies apart. */
interface Scope {
  parameters: string
  key: string
}

/** The rows of a lookup: of a data model, or what the server has for a path. */
export const PophelpService = {
  getRows(dataSource: string, isRefresh = false, scope: Scope = { parameters: '', key: '' }): Observable<PophelpReply> {
    return dataSource.startsWith('/') ? askPath(dataSource) : askModel(dataSource, isRefresh, scope)
  },
}

function askPath(path: string): Observable<PophelpReply> {
  const reply = askServer(lookupAt, { path }).then(
    (answer): PophelpReply => (answer.kind === 'reply' ? { kind: 'rows', ...answer.reply } : { kind: 'failed', reason: answer.message }),
  )
  return of<PophelpReply>({ kind: 'loading' }).pipe(concatWith(from(reply)))
}

const askModel = (name: string, isRefresh: boolean, scope: Scope): Observable<PophelpReply> =>
  DatamodelService.getDataModelData(name, scope.parameters, scope.key, isRefresh).pipe(
    map((reply): PophelpReply => {
      if (isPlaceholder(reply)) return reply.error ? { kind: 'failed', reason: '' } : { kind: 'loading' }
      try {
        return { kind: 'rows', ...readDataModel(reply) }
      } catch (error) {
        console.error(`Data model ${name}: ${errorText(error)}`)
        return { kind: 'failed', reason: '' }
      }
    }),
  )
