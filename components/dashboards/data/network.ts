import { onPage } from '../../../kit/window.ts'

/** As the page around the components measures it; a page that can't has one. */
export const hasNetwork = (): Promise<boolean> =>
  new Promise((tell) => {
    const check = onPage<(tell: (isGood: boolean) => void) => void>('checkNetwork')
    if (check && navigator.onLine) check(tell)
    else tell(navigator.onLine)
  })
