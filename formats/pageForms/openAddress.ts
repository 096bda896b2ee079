import { onPage } from '../../kit/window.ts'

/** Opens a page in a window of its own. */
export const OpenWebUrl = (webUrl: string): void => onPage<(url: string) => void>('inAppBrow')?.(webUrl)

/** Begins a mail. */
export const Openmailformat = (mailId: string): void => Object.assign(document.createElement('a'), { href: `mailto:${mailId}` }).click()
