import { errorText } from '../../../kit/log.ts'
import type { ServletReply, ServletRequest } from '../../../kit/requests/transport.ts'
import { readRefusal } from '../../../wire/refusal.ts'
import { ZynStorage } from '../storage/ZynStorage.ts'
import { prepareUrl } from './address.ts'
import type { RecordStep } from './records.ts'
import { whyNoAnswer } from './refusalMessage.ts'
import { travel, type Way } from './road.ts'
import { isStillAt, workplace } from './workplace.ts'

/** What a request says of itself beside its address; what is missing counts as empty. */
interface RequestMap {
  REQUEST_DATA?: string | null
  LOCAL_STORAGE_KEY?: string | null
  OFFLINE_ENABLED?: string
  METHOD_NAME?: string | null
  FORM_NO?: string
  STORAGE_ID?: string | null
  DETAIL_XML?: string | null
  ACTION?: string
  PK_COL_VAL?: string | null
}

interface RequestCallback {
  onReply(request: ServletRequest, reply: ServletReply): void
  onFailure(request: ServletRequest, error: Error): void
}

/**
 * Requests for those who work with callbacks and read replies themselves; new code asks with `ask`. A request that a gate has
 * dropped calls nobody back: the promise of each operation tells when it is over, however it went.
 */
export class ZynRequestBuilder {
  isLoadingRequired = true
  private readonly request: ServletRequest & { body?: string }

  constructor(method: ServletRequest['method'], url: string) {
    this.request = { method, url: prepareUrl(url) }
  }

  setHeader(name: string, value: string): void {
    this.request.headers = { ...this.request.headers, [name]: value }
  }

  send(map: RequestMap, callback: RequestCallback): Promise<void> {
    return this.sendRequest(map, callback)
  }

  /** The whole road: the offline steps on the phone, the gates, the server, and the reply kept. */
  async sendRequest(map: RequestMap, callback: RequestCallback): Promise<void> {
    const online = map.OFFLINE_ENABLED?.toLowerCase() !== 'true'
    this.setBody(map.REQUEST_DATA)
    await this.go({ gates: true, record: this.recordStep(map), online }, callback, map.LOCAL_STORAGE_KEY)
  }

  /** Straight to the server. */
  async sendRequestData(body: string, callback: RequestCallback): Promise<void> {
    this.setBody(body)
    await this.go({}, callback)
  }

  /** Some callers hand the query over a second time; a browser sends no GET that has a body. */
  private setBody(body: string | null | undefined): void {
    if (body && this.request.method === 'POST') this.request.body = body
  }

  private async go(way: Way, callback: RequestCallback, keep?: string | null): Promise<void> {
    const place = workplace()
    try {
      const arrival = await travel(() => this.request, { ...way, ...(!this.isLoadingRequired && { busy: false }) })
      if (arrival.kind === 'not sent') {
        if (arrival.why === 'declined') callback.onReply(this.request, { status: 200, text: 'false' })
        return
      }
      const { reply, from } = arrival
      const isKept = keep && from === 'server' && reply.text.trim() && !readRefusal(reply.status, reply.text)
      if (isKept && isStillAt(place)) await ZynStorage.setItem(keep, reply.text)
      if (reply.status) callback.onReply(this.request, reply)
      else callback.onFailure(this.request, new Error(whyNoAnswer(reply)))
    } catch (error) {
      console.error(`Exception in ZynRequestBuilder::sendRequest(Map, RequestCallback) ${errorText(error)}`)
      throw error
    }
  }

  private recordStep(map: RequestMap): RecordStep {
    const given = new URLSearchParams(this.request.body ?? this.request.url.split('?')[1])
    return {
      object: given.get('OBJ_NAME') ?? '',
      form: Number(map.FORM_NO ?? 0),
      step: steps.find(([name]) => name === map.METHOD_NAME || name === map.ACTION)?.[1] ?? 'open',
      detail: map.DETAIL_XML ?? '',
      row: map.STORAGE_ID ?? '',
      parent: map.PK_COL_VAL ?? '',
    }
  }
}

/** By the method that a request stands for and by its action; the first that fits. */
const steps: [name: string, step: RecordStep['step']][] = [
  ['endTransaction', 'finish'],
  ['removeRequestDom', 'remove'],
  ['ADD_DETAIL_DOM', 'add'],
  ['Done', 'next'],
  ['Next', 'next'],
  ['snipAndSetRequestDom', 'next'],
  ['setRequestDom', 'next'],
]
