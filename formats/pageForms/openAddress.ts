import { onPage } from '../../kit/window.ts'

/** Opens a page in a window of its own. An address that is a script would run here. */
export function OpenWebUrl(webUrl: string): void {
  const { protocol } = Object.assign(document.createElement('a'), { href: webUrl })
  if (/^https?:$/.test(protocol)) onPage<(url: string) => void>('inAppBrow')?.(webUrl)
}

/** Begins a mail. */
export const Openmailformat = (mailId: string): void => Object.assign(document.createElement('a'), { href: `mailto:${mailId}` }).click()
