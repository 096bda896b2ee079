/*
 * Offers the page an `exitApp` that asks the user first, and a test hook.
 */
import './main.ts'
import { ZynAlert } from '../client/core/frame/popups/ZynAlert.ts'
import { shared } from '../kit/shared.ts'
import { offer, onPage } from '../kit/window.ts'

/** Who presses "back" twice is asked once. */
const exitApp = shared(async () => {
  const leaves = await ZynAlert.confirm('Exit\nDo you really want to exit?', 'OK', 'Cancel')
  // The page gets 2 for leaving and 1 for staying.
  onPage<(button: number) => void>('exitFromApp')?.(leaves ? 2 : 1)
})

offer({ exitApp, callSyncgeofence: async () => (await import('./functions/testHooks.ts')).callSyncgeofence() }, { scriptsOnly: true })
