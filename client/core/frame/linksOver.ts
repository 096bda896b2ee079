import { onPage } from '../../../kit/window.ts'
import { serverPage } from '../requests/address.ts'

/** A place in this page, a call of a function, a number to call, and whatever else doesn't load another page. */
const stays = /^(?:#.|(?!https?:|file:)[a-z][a-z\d+.-]*:)/i

/** A link in the server's markup would load its page in place of the client, with all that is being entered: it opens over the client. */
export function openLinksOver(): void {
  document.addEventListener('click', (event) => {
    const link = event.target instanceof Element ? event.target.closest('a[href]:not([download])') : null
    const address = link?.getAttribute('href')?.trim() ?? ''
    if (!link || event.defaultPrevented || stays.test(address)) return
    event.preventDefault()
    // A link that leads nowhere has a function to call; the browser would go to the top of the page besides.
    if (address && address !== '#') onPage<(address: string) => void>('inAppBrow')?.(serverPage(address) ?? address)
  })
}
