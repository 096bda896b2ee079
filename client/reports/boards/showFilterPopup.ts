/*
 * Opens a popup with an empty panel and has a function of the surrounding page load the filter
 * into it. The popup has to come first, because its `close` is handed on as what the emitter
 * calls.
 */
import { html } from 'lit'
import { logged } from '../../../kit/log.ts'
import { keyValueStore } from '../../../kit/stores/keyValueStore.ts'
import { onPage } from '../../../kit/window.ts'
import { makeEmitter } from '../../core/hosted/HostComponentLoader.ts'
import { openComponentPopup } from '../../core/hosted/openComponentPopup.ts'
import { text } from '../texts.ts'

type Config = { put(key: string, value: unknown): void }

/** The filter of a dashboard of the component host, over the page. Whatever happens in it closes it: the dashboard follows by itself. */
export function showFilterPopup(name: string, until: AbortSignal): void {
  const ids = { popup: 'zynDBMobReportFilterPopup', close: 'closeMyPlace' }
  const styles = { popup: 'zynUserInfo-myPlacesPopup' }
  const target = html`<div id="zynDBMobReportFilterPanel" class="zynUserInfo-myPlacesPopup"></div>`
  const { close } = openComponentPopup(target, { title: text.scope, ids, styles, until })
  logged('ZynHostMobReport', 'openHostFilter', () => openHostFilter(name, close))
}

function openHostFilter(name: string, changed: () => void): void {
  // Both are looked up by name when the popup opens; if either is missing, nothing is loaded into
  // the panel.
  const load = onPage<(config: Config, emitter: unknown) => void>('loadHostFilter')
  const makeConfig = onPage('HostPlugin.pluginConfig')
  if (!load || !makeConfig) return
  // The constructor is found only at run time and has no type of its own, hence Reflect.construct.
  const config: Config = Reflect.construct(makeConfig, [])
  // The target has to equal the id of the panel drawn in showFilterPopup.
  const values = {
    'target-id': 'zynDBMobReportFilterPanel',
    deviceType: 'MOBILE',
    metadataname: name,
    dateFormat: keyValueStore.get('APPL_DATE_FORMAT') ?? '',
  }
  for (const [key, value] of Object.entries(values)) config.put(key, value)
  load(config, makeEmitter(changed))
}
