import type { HttpBindings } from '@hono/node-server'
import { RESPONSE_ALREADY_SENT } from '@hono/node-server/utils/response'
import { type Context, Hono } from 'hono'
import { getCookie, setCookie } from 'hono/cookie'
import { invalidDocument, isPage } from '../../wire/refusal.ts'
import { type Asked, actionOf, type SessionAnswers } from './answers.ts'
import { assistant, writeNotification } from './assistant/assistant.ts'
import { calendars } from './calendar/calendars.ts'
import { transfers } from './calendar/transfers.ts'
import { instructions } from './control.ts'
import { detailing } from './detailing/brands.ts'
import { descriptions } from './details/descriptions.ts'
import { documents } from './documents/documents.ts'
import { shownPages } from './documents/shownPages.ts'
import { uploads } from './documents/uploads.ts'
import { usage } from './documents/usage.ts'
import { errorReply } from './errors.ts'
import { answerWith, takeFaults } from './faults.ts'
import { associations } from './fieldForce/associations.ts'
import { courses } from './fieldForce/courses.ts'
import { labels } from './fieldForce/labels.ts'
import { library } from './fieldForce/library.ts'
import { places } from './fieldForce/places.ts'
import { presentations } from './fieldForce/presentations.ts'
import { userTags } from './fieldForce/userTags.ts'
import { batchExport } from './figures/batchExport.ts'
import { figures } from './figures/figures.ts'
import { hostedDashboards } from './figures/hosted.ts'
import { layouts } from './figures/layouts.ts'
import type { Arrivals } from './instructions.ts'
import { dataModels } from './lookups/dataModels.ts'
import { lookups } from './lookups/lookups.ts'
import { scanning } from './lookups/scanning.ts'
import { addresses } from './maps/addresses.ts'
import { tiles } from './maps/tiles.ts'
import { visitMaps } from './maps/visits.ts'
import { leaveForm } from './menus/leaveForm.ts'
import { menus } from './menus/menus.ts'
import { pictures } from './pictures.ts'
import { reports } from './printing/reports.ts'
import { actions } from './records/actions.ts'
import { booking } from './records/booking.ts'
import { comments } from './records/comments.ts'
import { editing } from './records/editing.ts'
import { feeds } from './records/feeds.ts'
import { linkedRecords } from './records/linkedRecords.ts'
import { summaries } from './records/summaries.ts'
import { templates } from './records/templates.ts'
import { userActions } from './records/userActions.ts'
import { wizards } from './records/wizards.ts'
import { searches } from './search/searches.ts'
import { tagging } from './search/tagging.ts'
import { accounts, noteAccess } from './signIn/accounts.ts'
import { invitations } from './signIn/invitations.ts'
import { passwords } from './signIn/passwords.ts'
import { signIn } from './signIn/signIn.ts'
import { workplace } from './signIn/workplace.ts'
import { circles } from './social/circles.ts'
import { comments as socialComments } from './social/comments.ts'
import { groupEditing } from './social/groupEditing.ts'
import { groups } from './social/groups.ts'
import { meetings } from './social/meetings.ts'
import { notifications } from './social/notifications.ts'
import { reactions } from './social/reactions.ts'
import { sharing } from './social/sharing.ts'
import { writing } from './social/writing.ts'
import { surveyAnswers } from './surveys/surveys.ts'
import { knownVisitor, newVisitor, type Visitor, visitorCookie } from './visitors.ts'
import { signing } from './workflow/signing.ts'

type Request = Context<{ Bindings: HttpBindings }>

const openAnswers: Record<string, (asked: Asked) => string | Response> = { ...signIn, ...passwords, ...addresses, ...tiles }
const sessionAnswers: SessionAnswers = {
  ...workplace,
  ...menus,
  ...leaveForm,
  ...descriptions,
  ...feeds,
  ...searches,
  ...tagging,
  ...actions,
  ...linkedRecords,
  ...visitMaps,
  ...lookups,
  ...scanning,
  ...editing,
  ...userActions,
  ...reports,
  ...detailing,
  ...booking,
  ...wizards,
  ...summaries,
  ...comments,
  ...templates,
  ...uploads,
  ...documents,
  ...groups,
  ...groupEditing,
  ...circles,
  ...writing,
  ...reactions,
  ...socialComments,
  ...sharing,
  ...meetings,
  ...notifications,
  ...usage,
  ...dataModels,
  ...signing,
  ...figures,
  ...batchExport,
  ...hostedDashboards,
  ...accounts,
  ...layouts,
  ...assistant,
  ...invitations,
  ...surveyAnswers,
  ...courses,
  ...labels,
  ...places,
  ...presentations,
  ...userTags,
  ...calendars,
  ...transfers,
  ...library,
  ...associations,
}

/** The suite's server, played with a company's data: servlet and action -> answer. */
export const app = new Hono<{ Bindings: HttpBindings }>()

app.post('/vetra/standin/arrivals', (request) => {
  const { bookings, uploads, signatures, viewings, meetings } = visitorOf(request)
  const signed = [...signatures.values()].filter((one) => one !== undefined)
  return request.json({ bookings, uploads: [...uploads.values()], signatures: signed, viewings, meetings } satisfies Arrivals)
})

app.post('/vetra/standin/notification', (request) => request.text(writeNotification()))

app.post('/vetra/standin/nextMessage', (request) => request.text(visitorOf(request).messages.shift() ?? ''))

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
  // Files are answered by their folder. A name may hold a "/", so the address is taken apart first.
  const parts = address.split(
    /(?<=\/)(?=[^/]+\.(?:x[ms]l|js|json)$)|(?<=^(?:rest\/(?:WMSService\/regenrateQrData|stream|exploreReport|userInvite|dashboard\/metadata)|maps\/tiles)\/)/,
  )
  const [place = '', file = ''] = parts.map(decodeURIComponent)
  const names = parts[1]?.split('/').map(decodeURIComponent)
  const what = `${place} ${actionOf(values)}`.trim()
  const answer = await answerWith(
    takeFaults(visitor, path, values, request.req.header('standin-fault')),
    visitor,
    () => answerTo(what, { visitor, values: { ...values, file }, names, content, range: request.req.header('range') }),
    () => breakOff(request),
  )
  if (typeof answer !== 'string') return answer
  return isPage(answer) ? request.html(answer) : request.text(answer)
})

function answerTo(what: string, asked: Asked): string | Response {
  const open = openAnswers[what]
  if (open) return open(asked)
  const { session } = asked.visitor
  if (!session) return what.endsWith(' GET_DOCUMENT') ? invalidDocument : errorReply.sessionOver()
  const user = asked.values.UserId ?? asked.values.userId
  if (user !== undefined && user.toLowerCase() !== session.user.code.toLowerCase()) return errorReply.invalidAccess()
  noteAccess(asked)
  return sessionAnswers[what]?.(asked, session) ?? errorReply.named('E', `The server doesn't know "${what}".`)
}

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
  const values = req.query()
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
  outgoing.writeHead(200, { 'Content-Length': '1000' })
  outgoing.write('<')
  setTimeout(() => outgoing.destroy(), 50)
  return RESPONSE_ALREADY_SENT
}
