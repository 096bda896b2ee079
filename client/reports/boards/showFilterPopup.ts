import { html, render } from 'lit'
import x from 'lucide-static/icons/x.svg?raw'
import { icon } from '../../../kit/icon.ts'
import { logged } from '../../../kit/log.ts'
import { openPopup } from '../../../kit/popups/popup.ts'
import { keyValueStore } from '../../../kit/stores/keyValueStore.ts'
import { endingWith } from '../../../kit/texts/endingWith.ts'
import { onPage } from '../../../kit/window.ts'
import { makeEmitter } from '../../core/hosted/HostComponentLoader.ts'
import { text } from '../texts.ts'

type Config = { put(key: string, value: unknown): void }

/** The filter of a dashboard of the component host, over the page. Whatever happens in it closes it: the dashboard follows by itself. */
export function showFilterPopup(name: string, until: AbortSignal): void {
  const shown = endingWith(until)
  const close = (): void => shown.abort()
  const popup = {
    id: 'zynDBMobReportFilterPopup',
    className: 'componentPopup zynUserInfo-myPlacesPopup',
    role: 'dialog',
    ariaLabel: text.scope,
  }
  const box = Object.assign(document.createElement('div'), popup)
  render(
    html`<button type="button" id="closeMyPlace" class="button close" title="Close" aria-label=${text.close} @click=${close}>${icon(x)}</button>
      <div id="zynDBMobReportFilterPanel" class="zynUserInfo-myPlacesPopup"></div>`,
    box,
  )
  openPopup(box, { glass: 'bgGlass', dismiss: close, until: shown.signal })
  logged('ZynHostMobReport', 'openHostFilter', () => openHostFilter(name, close))
}

function openHostFilter(name: string, changed: () => void): void {
  const load = onPage<(config: Config, emitter: unknown) => void>('loadHostFilter')
  const makeConfig = onPage('HostPlugin.pluginConfig')
  if (!load || !makeConfig) return
  const config: Config = Reflect.construct(makeConfig, [])
  const values = {
    ...{ 'target-id': 'zynDBMobReportFilterPanel', deviceType: 'MOBILE', metadataname: name },
    dateFormat: keyValueStore.get('APPL_DATE_FORMAT') ?? '',
  }
  for (const [key, value] of Object.entries(values)) config.put(key, value)
  load(config, makeEmitter(changed))
}
