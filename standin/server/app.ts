/*
 * Takes the requests of the suite's clients and answers them from a company's data, keeping what
 * each visitor does apart from the others. The routes for instructions, pictures and shown pages
 * come first, since Hono tries routes in the order in which they were added and the last one takes
 * anything under /vetra/. That last route finds the visitor, reads what was given, splits the
 * address into a place and what lies in it, and looks up place and action among the answers. A
 * cookie ties later requests to the same visitor, who also carries the session.
 */
import type { HttpBindings } from '@hono/node-server'
import { RESPONSE_ALREADY_SENT } from '@hono/node-server/utils/response'
import { type Context, Hono } from 'hono'
import { getCookie, setCookie } from 'hono/cookie'
import { invalidDocument } from '../../wire/refusal.ts'
import { isPage } from '../../wire/words.ts'
import { type Asked, actionOf } from './answers.ts'
import { writeNotification } from './assistant/assistant.ts'
import { instructions } from './control.ts'
import { shownPages } from './documents/shownPages.ts'
import { errorReply } from './errors.ts'
import { answerWith, takeFaults } from './faults.ts'
import type { Arrivals } from './instructions.ts'
import { pictures } from './pictures.ts'
import { openAnswers, sessionAnswers } from './servlets.ts'
import { noteAccess } from './signIn/accounts.ts'
import { knownVisitor, newVisitor, type Visitor, visitorCookie } from './visitors.ts'

/**
 * The bindings give breakOff Node's own response object, which a plain Hono context doesn't have.
 */
type Request = Context<{ Bindings: HttpBindings }>

/** What answers for all that lies in it: for the names behind it, or for a file. */
const folders =
  /^(?:rest\/(?:WMSService\/regenrateQrData|stream|exploreReport|userInvite|dashboard\/metadata)|maps\/tiles|resource\/HeaderDataFiles\/SCOPE_DATA)\/|^.*\/(?=[^/]+\.(?:x[ms]l|js|json)$)/

/** The suite's server, played with a company's data. */
export const app = new Hono<{ Bindings: HttpBindings }>()

app.post('/vetra/standin/arrivals', (request) => {
  const { bookings, uploads, signatures, viewings, meetings } = visitorOf(request)
  // An entry can be there with no signature yet; such entries are left out. The maps are spread
  // into lists because JSON would write a Map as {}.
  const signed = [...signatures.values()].filter((one) => one !== undefined)
  return request.json({ bookings, uploads: [...uploads.values()], signatures: signed, viewings, meetings } satisfies Arrivals)
})

app.post('/vetra/standin/notification', (request) => request.text(writeNotification()))

// Reading takes the message out of the queue, so asking twice gives two different messages, and an
// empty text once none is left.
app.post('/vetra/standin/nextMessage', (request) => request.text(visitorOf(request).messages.shift() ?? ''))

// This pattern matches the three routes above as well, so it has to stay below them. An
// instruction returns the text of a mistake, which becomes a 400, or nothing when it was carried
// out.
app.post('/vetra/standin/:instruction', async (request) => {
  const carryOut = instructions[request.req.param('instruction')]
  if (!carryOut) return request.text('There is no such instruction.', 404)
  const mistake = carryOut(visitorOf(request), await request.req.json())
  return mistake ? request.text(mistake, 400) : request.text('')
})

app.route('/', pictures)
app.route('/', shownPages)

app.all('/vetra/*', async (request) => {
  const visitor = visitorOf(request)
  const { values, content } = await readGiven(request)
  const address = request.req.path.slice('/vetra/'.length)
  const path = decodeURIComponent(address)
  // A name may hold a "/", so the address is taken apart first.
  const [folder = address] = folders.exec(address) ?? []
  // For "rest/stream/a%2Fb" the folder is "rest/stream/" and the names are ["a/b"]; decoding
  // before the split would give two names. Where no folder matches, the whole address is the place
  // and the file is an empty text.
  const inside = address.slice(folder.length)
  const [place, file] = [folder, inside].map(decodeURIComponent) as [string, string]
  const names = inside.split('/').map(decodeURIComponent)
  const what = `${place} ${actionOf(values)}`.trim()
  // The answer and the broken connection are passed as functions, so that neither happens before
  // answerWith calls it.
  const answer = await answerWith(
    takeFaults(visitor, path, values, request.req.header('standin-fault')),
    visitor,
    () => answerTo(what, { visitor, values: { ...values, file }, names, content, range: request.req.header('range') }),
    () => breakOff(request),
  )
  if (typeof answer !== 'string') return answer
  return isPage(answer) ? request.html(answer) : request.text(answer)
})

/**
 * The order matters: open answers need no session, then the session is checked, then the user, and
 * access is noted just for requests that pass both.
 */
function answerTo(what: string, asked: Asked): string | Response {
  const open = openAnswers[what]
  if (open) return open(asked)
  const { session } = asked.visitor
  if (!session) return what.endsWith(' GET_DOCUMENT') ? invalidDocument : errorReply.sessionOver()
  // A request that names no user is let through; one that names another user than the session's is
  // refused, whatever the case of the letters.
  const user = asked.values.UserId ?? asked.values.userId
  if (user !== undefined && user.toLowerCase() !== session.user.code.toLowerCase()) return errorReply.invalidAccess()
  noteAccess(asked)
  return sessionAnswers[what]?.(asked, session) ?? errorReply.named('E', `The server doesn't know "${what}".`)
}

/**
 * Call it once per request: a new visitor's cookie goes out with the reply, so a second call would
 * not find it in the request and would make another visitor.
 */
function visitorOf(request: Request): Visitor {
  const known = knownVisitor(getCookie(request, visitorCookie))
  if (known) return known
  const visitor = newVisitor()
  setCookie(request, visitorCookie, visitor.id, { path: '/', httpOnly: true, sameSite: 'Lax' })
  return visitor
}

/** Clients put their parameters into the address, the form, or both; a file is the body itself, or a part of a form. */
async function readGiven({ req }: Request): Promise<Pick<Asked, 'values' | 'content'>> {
  const type = req.header('content-type') ?? ''
  // One that comes several times is a list.
  const values = Object.fromEntries(Object.entries(req.queries()).map(([name, all]) => [name, [...new Set(all)].join(',')]))
  // A name repeated in the address, as in a=1&a=2&a=1, has become "1,2" by now. In a form the last
  // one wins, and it replaces a value of the same name from the address.
  if (req.method !== 'POST') return { values }
  if (type.startsWith('application/x-www-form-urlencoded'))
    return { values: { ...values, ...Object.fromEntries(new URLSearchParams(await req.text())) } }
  if (!type.startsWith('multipart/')) return { values, content: new Uint8Array(await req.arrayBuffer()) }
  const parts = [...(await req.formData())]
  const file = parts.map(([, part]) => part).find((part) => part instanceof File)
  const texts = parts.filter((part): part is [string, string] => typeof part[1] === 'string')
  return {
    values: { ...values, ...Object.fromEntries(texts), ...(file && { uploaded: file.name }) },
    content: file && new Uint8Array(await file.arrayBuffer()),
  }
}

/** Part of an answer, then nothing: a line that is cut before the first byte makes browsers send the request again by themselves. */
function breakOff({ env: { outgoing } }: Request): Response {
  // The length promises 1000 bytes but one is written, so the client sees an answer that broke
  // off. The delay gives that byte time to leave before the connection is destroyed.
  outgoing.writeHead(200, { 'Content-Length': '1000' })
  outgoing.write('<')
  setTimeout(() => outgoing.destroy(), 50)
  return RESPONSE_ALREADY_SENT
}
