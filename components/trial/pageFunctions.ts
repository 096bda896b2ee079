import { offer, onPage } from '../../kit/window.ts'
import { scopeFile, scopeFiles } from '../../wire/lookups/dataModels.ts'
import { askServer } from '../host/askServer.ts'
import type { DataModelRequest } from '../host/lookups/DatamodelService.ts'
import { tellUser } from '../host/messages.ts'
import { HostPlugin } from '../host/mounting/HostPlugin.ts'

const kept = new Map<string, string>()

/** From the server, which has to know the user: he signs in on the client's page. The second time a list is here, as on a device. */
async function callDataModel(request: DataModelRequest, done: (key: string, rows: string) => void, failed: () => void): Promise<void> {
  const { dataModelName: name, scopeParams: scopeParameters, datasourceKey, isRefresh } = request
  const known = kept.get(name + scopeParameters)
  if (known && !isRefresh) return done(datasourceKey, known)
  const files = await askServer(scopeFiles, { name, scopeParameters })
  const [path] = files.kind === 'reply' ? files.reply.files : []
  const file = path && (await askServer(scopeFile, { path }))
  if (!file || file.kind === 'failed') return failed()
  kept.set(name + scopeParameters, file.reply)
  done(datasourceKey, file.reply)
}

/** A component with load data that only say where they come from; what it tells is shown. */
function loadTask(name: string, container: string): void {
  const { pluginConfig, pluginEvtEmitter, pluginMI, loadPlugin } = HostPlugin
  const [config, emitter] = [new pluginConfig(), new pluginEvtEmitter()]
  config.put('target-id', container)
  for (const entry of ['data1', 'data2', 'data3']) config.put(entry, `${entry} for ${name}`)
  emitter.subscribe((event) => onPage<(event: unknown) => void>('alertMe')?.(event))
  loadPlugin(name, config, pluginMI, emitter)
}

function loadComponent(container: string, name: string): void {
  HostPlugin.loadPlugin(
    name,
    { 'target-id': container, compData: {}, cacheComp: false },
    HostPlugin.pluginMI,
    new HostPlugin.pluginEvtEmitter(),
  )
}

/** Stand in for the client's, which this page doesn't have. */
export const offerTrialFunctions = (): void =>
  offer({
    callDataModel,
    loadTask,
    loadComponent,
    searchedObjects: async () => [
      { name: 'invoice', title: 'Invoices' },
      { name: 'sales_order', title: 'Sales orders' },
    ],
    alertMe: (event: unknown) => void tellUser(JSON.stringify(event)),
    checkNetwork: (callback: (isThere: boolean) => void) => callback(navigator.onLine),
    getCurrentLatLongPosition: (callback: (position: { latitude: number; longitude: number }) => void) =>
      navigator.geolocation.getCurrentPosition(({ coords: { latitude, longitude } }) => callback({ latitude, longitude })),
  })
