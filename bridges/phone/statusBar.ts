import { tellPhone } from './bridge.ts'

export const hideStatusBar = (hidden: boolean): void => tellPhone('showhideStatusBarplugin', 'setStatusbarHidden', [hidden ? 1 : 0])
