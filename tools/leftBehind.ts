/**
 * After each file of tests all pages are left, and nothing of them may still listen. What listens for good (the phone's bridge,
 * say) gives no signal by which it ends, and listens once.
 */
import { afterAll, expect } from 'vitest'

interface Heard {
  where: string
  by: unknown
  signal?: AbortSignal
}
let heard: Heard[] = []
const sockets: WebSocket[] = []

/** The place in the code that listens. */
const caller = (): string => {
  const lines = new Error().stack?.split('\n').filter((line) => line.includes(':') && !line.includes('leftBehind')) ?? []
  return lines[0]?.replace(/\?[^:]*/, '').trim() ?? ''
}

const add = EventTarget.prototype.addEventListener
EventTarget.prototype.addEventListener = function (type, listener, options) {
  const isShared = [undefined, globalThis, document, visualViewport].includes(this as Document)
  const { signal, once } = typeof options === 'object' ? options : {}
  if (isShared && !once) heard.push({ where: `${type} ${caller()}`, by: listener, signal })
  add.call(this ?? globalThis, type, listener, options)
}

const { removeEventListener: remove } = EventTarget.prototype
EventTarget.prototype.removeEventListener = function (type, listener, options) {
  heard = heard.filter(({ where, by }) => by !== listener || !where.startsWith(`${type} `))
  remove.call(this ?? globalThis, type, listener, options)
}

globalThis.WebSocket = class extends WebSocket {
  constructor(...args: ConstructorParameters<typeof WebSocket>) {
    super(...args)
    sockets.push(this)
  }
}

afterAll(async () => {
  if (!heard.length && !sockets.length) return
  const { openPages, wayBack } = await import('../client/core/frame/pages.ts')
  const { takeKeptPages } = await import('../client/core/frame/keptPage.ts')
  const { ZynPushChannel } = await import('../client/core/push/ZynPushChannel.ts')
  const { forgetUser } = await import('../kit/ofUser.ts')
  ZynPushChannel.close()
  forgetUser()
  for (const page of [...openPages(), ...takeKeptPages()].flatMap(wayBack)) page.leave()
  // A message that a test leaves unanswered, or suggestions that it leaves open, belong to no page.
  const ofPages = heard.filter(({ where }) => !/kit\/(popups\/(popup|placeBeside)|inputs\/SuggestionList)\./.test(where))
  const still = ofPages.filter(({ signal }) => signal && !signal.aborted).map(({ where }) => where)
  const forGood = ofPages.filter(({ signal }) => !signal).map(({ where }) => where)
  const twice = forGood.filter((where, index) => forGood.indexOf(where) !== index)
  const open = sockets.filter(({ readyState }) => readyState <= WebSocket.OPEN).map(({ url }) => url)
  expect([...still, ...twice, ...open], 'what pages that were left still hold').toEqual([])
})
