import { callPhone } from './bridge.ts'

export const hideStatusBar = (hidden: boolean): Promise<unknown> =>
  callPhone('showhideStatusBarplugin', 'setStatusbarHidden', [hidden ? 1 : 0])
