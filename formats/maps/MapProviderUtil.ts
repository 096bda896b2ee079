import { ZynAlert } from '../../client/core/frame/popups/ZynAlert.ts'
import { serverPage } from '../../client/core/requests/address.ts'
import { type Answer, ask } from '../../client/core/requests/ask.ts'
import type { FormDataModel } from '../../client/objects/record/FormDataModel.ts'
import { onPage } from '../../kit/window.ts'
import { mapData, mapSheet, suggestionPath } from '../../wire/lookups/mapData.ts'
import { attributeNode, normalDomID } from '../../wire/records/detailXml.ts'

interface MapPlace {
  /** Tells the maps of the page apart. */
  mapId: string
  container: HTMLElement
  /** Takes away what holds the container, for there is no map: there is nothing to show, or it couldn't be had. */
  hide(isFailed: boolean): void
  /** Nobody waits for the map any more. */
  until: AbortSignal
}

/** What the server knows for the values of a form: a map, and suggestions for its fields. It reads the form's current row. */
export class MapProviderUtil {
  /** The form that was read last is about several sales persons. */
  static isOfSeveral = false

  constructor(
    private readonly object: string,
    private readonly model: FormDataModel,
  ) {}

  /** Key ("Detail1.1.sales_pers") -> value. */
  getFieldValueMap(): Record<string, string> {
    const { formNo, domID } = this.model
    const fields = [...(this.model.getRow(formNo, domID)?.fields ?? [])].filter(([name, { xml }]) => name !== attributeNode && !xml)
    const values = Object.fromEntries(fields.map(([name, { value }]) => [`Detail${formNo}.${normalDomID(domID)}.${name}`, value]))
    const people = values['Detail1.1.sales_pers']?.trim()
    if (people) MapProviderUtil.isOfSeveral = people.includes(',')
    return values
  }

  buildAutoCompleteURL = (field: string): string =>
    serverPage(suggestionPath({ object: this.object, values: this.getFieldValueMap(), field })) ?? ''

  async showMap(place: MapPlace): Promise<void> {
    const [object, manner] = [this.object, { signal: place.until }]
    const [data, sheet] = await Promise.all([
      ask(mapData, { object, values: this.getFieldValueMap() }, manner),
      ask(mapSheet, { object }, manner),
    ])
    if (place.until.aborted) return
    if (isNone(data)) return place.hide(false)
    // Without the style sheet its marks say nothing, but they are there.
    if (data.kind === 'reply') return onMapDataResponse(place, data.reply, sheet.kind === 'reply' ? sheet.reply : '')
    place.hide(true)
    if ('message' in data) await ZynAlert.showAlert(data.message)
  }
}

/** The server has nothing to show on a map. */
const isNone = (data: Answer<string>): boolean =>
  data.kind === 'reply' ? !data.reply.trim() : data.kind === 'refused' && /^\s*false\s*$/i.test(data.text)

function onMapDataResponse({ mapId, container }: MapPlace, data: string, sheet: string): void {
  container.classList.add('mapContainer')
  container.replaceChildren(Object.assign(document.createElement('div'), { id: `map_canvas_${mapId}`, className: 'mapHTML' }))
  onPage<(mapId: string, data: string, sheet: string) => void>('renderMap')?.(mapId, data, sheet)
}
