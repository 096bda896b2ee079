import './main.ts'
import { ZynAlert } from '../client/core/ZynAlert.ts'
import { offer, onPage } from '../kit/window.ts'

async function exitApp(): Promise<void> {
  const leaves = await ZynAlert.confirm('Exit\nDo you really want to exit?', 'OK', 'Cancel')
  onPage<(button: number) => void>('exitFromApp')?.(leaves ? 2 : 1)
}

offer({ exitApp, callSyncgeofence: async () => (await import('./testHooks.ts')).callSyncgeofence() }, { scriptsOnly: true })
