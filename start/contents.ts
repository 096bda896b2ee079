import { addScreens } from '../client/core/screens.ts'

const login = () => import('../client/session/MZLogin.ts')
// Every start leads there: it loads while the phone gets ready.
void login()

/** Which file has which screen. Nothing else is loaded before it is opened. */
addScreens({
  login,
  home: () => import('../client/feeds/ZynOptionsPanel.ts'),
})
