import { addScreens } from '../client/core/screens.ts'

/** Which file has which screen. Nothing is loaded before it is opened. */
addScreens({
  login: () => import('../client/session/MZLogin.ts'),
  home: () => import('../client/feeds/ZynOptionsPanel.ts'),
})
