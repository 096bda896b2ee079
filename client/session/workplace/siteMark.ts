import { html, type TemplateResult } from 'lit'
import office from 'lucide-static/icons/building-2.svg?raw'
import factory from 'lucide-static/icons/factory.svg?raw'
import mapPin from 'lucide-static/icons/map-pin.svg?raw'
import warehouse from 'lucide-static/icons/warehouse.svg?raw'
import { icon } from '../../../kit/icon.ts'

const kinds = new Map([
  ['ENTERPRISE', { style: 'officeIcon', drawing: office }],
  ['FIN_ENTITY', { style: 'factoryIcon', drawing: factory }],
  ['FACILITY_CODE', { style: 'warehouseIcon', drawing: warehouse }],
])

/** What kind of place a site is, at a glance; a pin where the server doesn't say. */
export function siteMark(siteType = ''): TemplateResult {
  const { style, drawing } = kinds.get(siteType.trim().toUpperCase()) ?? { style: '', drawing: mapPin }
  return html`<span class="mark square solid ${style}">${icon(drawing)}</span>`
}
