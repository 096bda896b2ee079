import { askPhone } from './bridge.ts'

/** The page that a tapped notification names; empty when the app was opened without one. */
export const appResumeRedirect = async (): Promise<string> => String((await askPhone('LoginRedirect', 'appResumeRedirect', [''])) ?? '')
