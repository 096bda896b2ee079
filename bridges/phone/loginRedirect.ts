import { within } from '../../kit/within.ts'
import { callPhone, patience } from './bridge.ts'

/**
 * The page that a tapped notification names; empty when the app was opened without one. Some phones say nothing then: they are asked again all
 * the same, for the next notification may just have been tapped.
 */
export const appResumeRedirect = async (): Promise<string> =>
  String((await within(patience, callPhone('LoginRedirect', 'appResumeRedirect', ['']))) ?? '')
