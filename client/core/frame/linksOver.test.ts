/*
 * Clicks links in cleaned markup and checks which of them `openLinksOver` hands to `inAppBrow` and
 * which it leaves to the browser.
 */
import { afterEach, expect, test, vi } from 'vitest'
import { cleanMarkup } from '../../../kit/texts/markup.ts'
import { session } from '../session.ts'
import { openLinksOver } from './linksOver.ts'

// Once is enough: the listener sits on the document, so emptying the body between tests doesn't
// remove it.
openLinksOver()
afterEach(() => {
  vi.unstubAllGlobals()
  document.body.replaceChildren()
})

// A path is completed with the server's address. `#` and an empty address open nothing, yet their
// default is prevented as well.
test.each([
  ['https://a.example/help?topic=2', ['https://a.example/help?topic=2']],
  ['/vetra/help.html', ['https://suite.example/vetra/help.html']],
  ['#', []],
  ['', []],
])('a link to "%s" in the markup of the server leaves the client where it is', (address, over) => {
  session.server.hostUrl = 'https://suite.example'
  const opened: string[] = []
  vi.stubGlobal('inAppBrow', (one: string) => opened.push(one))
  document.body.append(cleanMarkup(`<form><a href="${address}"><b>Help</b></a></form>`))
  const click = new MouseEvent('click', { bubbles: true, cancelable: true })
  // The click starts inside the link, which has to be found from there.
  document.querySelector('b')!.dispatchEvent(click)
  expect([click.defaultPrevented, opened]).toEqual([true, over])
})

test.each(['tel:+4587654321', 'mailto:sales@a.example', '#questions'])('the browser itself follows "%s"', (address) => {
  document.body.append(cleanMarkup(`<a href="${address}">There</a>`))
  const click = new MouseEvent('click', { bubbles: true, cancelable: true })
  let isLeft: boolean | undefined
  // On the window this runs after the document's listener, so it sees that one's verdict before it
  // stops the browser from really following the link.
  const stay = (event: Event): void => {
    isLeft = !event.defaultPrevented
    event.preventDefault()
  }
  addEventListener('click', stay, { once: true })
  document.querySelector('a')!.dispatchEvent(click)
  expect(isLeft).toBe(true)
})
