import { keyValueStore } from '../../kit/stores/keyValueStore.ts'
import { checkNull } from '../../kit/texts/checkNull.ts'
import { readObject } from '../../kit/texts/readObject.ts'
import { onPage } from '../../kit/window.ts'
import { type Config, type Emitter, page } from './window.ts'

/** Where the component host finds the server; empty where the page itself comes from there. */
function setQVHostURL(): void {
  const url = onPage<() => string>('_getHostURL')?.() ?? checkNull(keyValueStore.get('hostUrl'))
  page.hostURL = page.qvHostURL = url
  keyValueStore.set('HOST_URL', url)
}

const isTrue = (flag: unknown): boolean => (typeof flag === 'string' ? flag.trim() === 'true' : Boolean(flag))

/** The element is named in the data. Text that is no JSON is the name of a component without any. */
function loadComponent(target: string, componentData: string, callback?: unknown): unknown {
  setQVHostURL()
  const { HostPlugin: host } = page
  if (!host) return undefined
  console.log(`loadComponent ${target}`)
  const emitter = new host.pluginEvtEmitter()
  emitter.subscribe((event) => typeof callback === 'function' && callback(event))
  const given = readObject(componentData)
  const cacheComp = isTrue(given?.cacheComp)
  const compData = given && 'cacheComp' in given ? { ...given, cacheComp } : { ...given }
  const name = given ? String(given.componentName) : componentData
  return host.loadPlugin(name, { 'target-id': given?.targetId, compData, cacheComp }, host.pluginMI, emitter).instance
}

function loadHostDashboard(metadataname: string, componentData: string, emitter?: Emitter | ''): void {
  const { HostDashboard: host } = page
  if (!host) return
  setQVHostURL()
  const compData = readObject(componentData) ?? {}
  const config = new host.pluginConfig()
  const values = { compData, 'target-id': compData.targetId, cacheComp: isTrue(compData.cacheComp), metadataname }
  for (const [key, value] of Object.entries(values)) config.put(key, value)
  host.loadDashboard('dashboard', config, host.pluginMI, emitter || new host.pluginEvtEmitter())
}

/** Scripts of before ask an element for a root of its own, which web views no longer make: they get the element. */
export function keepShadowRoots(): void {
  if ('createShadowRoot' in Element.prototype) return
  Object.defineProperty(Element.prototype, 'createShadowRoot', {
    value(this: Element) {
      return this
    },
  })
}

/** How the main client and page scripts place, put aside and end the screens of the component host. Without it they do nothing. */
export const placing = {
  setQVHostURL,
  getQVHostURL: (): string => page.qvHostURL,
  loadComponent,
  loadHostDashboard,
  loadHostFilter(config: Config, emitter: Emitter): void {
    page.HostDashboard?.loadDashboard('dashboard-filter', config, page.HostDashboard.pluginMI, emitter)
  },
  destroyComponent: (name: string): void => page.HostPlugin?.destroyPlugin(name),
  detachComponent: (name: string): void => page.HostPlugin?.detachPlugin(name),
  detachPlugin(name: string): void {
    console.log('Inside detach plugin')
    page.HostPlugin?.detachPlugin(name)
  },
  detachDashboard: (metadataname: string): void => page.HostDashboard?.detachDashboard('dashboard', metadataname),
  /** Pages call it by this name. */
  detroyDashboard: (metadataname: string): void => page.HostDashboard?.destroyDashboard('dashboard', metadataname),
  onTabChange: (metadataname: string): void => page.HostDashboard?.onTabChange.emit(metadataname),
}
