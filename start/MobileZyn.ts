/*
 * Offers the page three functions; `exitApp` leaves the decision to the page's own
 * `checkIfAuthenticated`, if there is one.
 */
import './main.ts'
import { offer, onPage } from '../kit/window.ts'
import { loadHostScript } from './functions/loadHostScript.ts'

offer(
  {
    loadHostScript,
    exitApp: () => onPage('checkIfAuthenticated')?.(),
    testSilentNotification: async () => (await import('./functions/testHooks.ts')).testSilentNotification(),
  },
  { scriptsOnly: true },
)
