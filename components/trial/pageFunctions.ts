import { offer } from '../../kit/window.ts'
import { scopeFile, scopeFiles } from '../../wire/lookups/dataModels.ts'
import { askServer } from '../host/askServer.ts'

interface DataModelRequest {
  dataModelName: string
  datasourceKey: string
  scopeParams: string
}

/** Straight from the server, which has to know the user: he signs in on the client's page. */
async function callDataModel(request: DataModelRequest, done: (key: string, rows: string) => void, failed: () => void): Promise<void> {
  const files = await askServer(scopeFiles, { name: request.dataModelName, scopeParameters: request.scopeParams })
  const [path] = files.kind === 'reply' ? files.reply.files : []
  const file = path && (await askServer(scopeFile, { path }))
  if (file && file.kind === 'reply') done(request.datasourceKey, file.reply)
  else failed()
}

/** Stand in for the client's, which this page doesn't have. */
export const offerTrialFunctions = (): void =>
  offer({
    callDataModel,
    checkNetwork: (callback: (isThere: boolean) => void) => callback(navigator.onLine),
    getCurrentLatLongPosition: (callback: (position: { latitude: number; longitude: number }) => void) =>
      navigator.geolocation.getCurrentPosition(({ coords: { latitude, longitude } }) => callback({ latitude, longitude })),
  })
