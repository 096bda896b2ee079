import './main.ts'
import { offer, onPage } from '../kit/window.ts'
import { loadHostScript } from './loadHostScript.ts'

offer(
  {
    loadHostScript,
    exitApp: () => onPage('checkIfAuthenticated')?.(),
    testSilentNotification: async () => (await import('./testHooks.ts')).testSilentNotification(),
  },
  { scriptsOnly: true },
)
