import './main.ts'
import { offer, onPage } from '../kit/window.ts'

offer(
  {
    exitApp: () => onPage('checkIfAuthenticated')?.(),
    testSilentNotification: async () => (await import('./testHooks.ts')).testSilentNotification(),
  },
  { scriptsOnly: true },
)
