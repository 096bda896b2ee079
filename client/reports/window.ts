import { offer } from '../../kit/window.ts'
import { chartFunctions } from './pageCharts/chartFunctions.ts'
import { frameFunctions } from './pageCharts/frames.ts'

/** Charts for pages and scripts of the server. */
export const offerCharts = (): void =>
  offer(
    {
      ...frameFunctions,
      ...chartFunctions(() => window.close()),
      makeRequest: async (user: string, subject: string) => (await import('./pageCharts/batchExport.ts')).makeRequest(user, subject),
    },
    { scriptsOnly: true },
  )

/** Of the survey that is open, for its script and for those of the server. */
export const setPageValue = (name: string, value: string): void => {
  for (const place of [window, document]) Reflect.set(place, name, value)
}

export const pageValue = (name: string): string => String(Reflect.get(window, name) ?? '')
