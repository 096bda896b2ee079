import { BehaviorSubject, type Observable } from 'rxjs'
import { debug, errorText } from '../../../kit/log.ts'
import { onPage } from '../../../kit/window.ts'

export interface DataModelRequest {
  dataModelName: string
  /** Comes back with the reply. */
  datasourceKey: string
  /** What selects the rows: "SITE_CODE=S1&YEAR=2027". */
  scopeParams: string
  /** The names of those that tell stored copies apart. */
  scopeKey: string
  /** Newer rows than the stored ones. */
  isRefresh: boolean
}

/** `readDataModel` (wire/lookups) reads it. */
type DataModelReply = object

/** Until the reply has come; with an `error`, when it can't be had or is very late. */
interface Placeholder {
  reponse: 'loading'
  error?: string
}

export const isPlaceholder = (value: DataModelReply | Placeholder): value is Placeholder =>
  'reponse' in value && value.reponse === 'loading'

type Ask = (request: DataModelRequest, done: (name: string, reply: unknown) => void, failed: () => void) => void

/** A provider may never answer. Its reply counts also when it comes after that. */
const patience = 30_000

/** The data models of the main client. */
export const DatamodelService = {
  /** A stream that waits, and then has the reply: as text or as an object, it comes as an object. */
  getDataModelData(name: string, scopeParams = '', scopeKey = '', isRefresh = false): Observable<DataModelReply | Placeholder> {
    const replies = new BehaviorSubject<DataModelReply | Placeholder>({ reponse: 'loading' })
    const fail = (reason: string): void => {
      clearTimeout(late)
      console.error(`Eror while loading Data model ${name}: ${reason}`)
      replies.next({ reponse: 'loading', error: 'The list could not be loaded.' })
    }
    const late = setTimeout(fail, patience, 'no answer yet')
    const take = (_: string, reply: unknown): void => {
      try {
        const read = typeof reply === 'string' && reply ? JSON.parse(reply) : reply
        if (!(read instanceof Object)) throw new Error('an answer without rows')
        replies.next(read)
        clearTimeout(late)
        debug(() => `Data model loaded successfully for: ${name} ${JSON.stringify(reply)}`)
      } catch (error) {
        fail(errorText(error))
      }
    }
    const request = { dataModelName: name, datasourceKey: name, scopeParams, scopeKey, isRefresh }
    const ask = onPage<Ask>('callDataModel')
    if (ask) ask(request, take, () => fail('refused'))
    else fail('this page has none')
    return replies.asObservable()
  },
}
