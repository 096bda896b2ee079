import { readFile } from 'node:fs/promises'
import { type Context, Hono } from 'hono'
import { getCookie } from 'hono/cookie'
import { ownPicture } from './documents/profileImages.ts'
import { company, companyFolder } from './readCompany.ts'
import { knownVisitor, visitorCookie } from './visitors.ts'

const folders: Record<string, string> = {
  '/vetra/images/:file': 'images',
  '/vetra/images/apps/:file': 'images/apps',
  '/vetra/images/menuImages/mob/:file': 'images/menuImages/mob',
  '/vetra/images/menuImages/web/:theme/:file': 'images/menuImages/web',
  '/vetra/resource/images/users/:file': 'images/users',
}
const pictureName = /^[\p{L}\p{N} _-]+$/u

/** The company's pictures, at the addresses that a real server gives them. Clients ask for PNG; a drawing does as well. */
export const pictures = new Hono()

for (const [address, folder] of Object.entries(folders))
  pictures.get(address, async (request) => {
    const [, name = ''] = /^(.*)\.png$/.exec(request.req.param('file') ?? '') ?? []
    const code = findUserOf(name)?.code ?? name
    const own = folder === 'images/users' && ownPicture(knownVisitor(getCookie(request, visitorCookie)), code)
    if (own) return request.body(own.content, 200, { 'Content-Type': own.type })
    return (await sendPicture(request, folder, code)) ?? request.notFound()
  })

/** What values of fields look like, also those that stand for a user. Most have no picture, and clients know how to help themselves. */
pictures.get('/vetra/CustomMenuImageServlet', async (request) => {
  const value = request.req.query('fldValue') ?? ''
  const user = findUserOf(value)
  const picture = await (user ? sendPicture(request, 'images/users', user.code) : sendPicture(request, 'images/values', value))
  return picture ?? request.text('')
})

/** Users are also called by their names, and by their numbers as employees. */
const findUserOf = (value: string) => company.users.find(({ name, employee }) => [name, employee].includes(value))

async function sendPicture(request: Context, folder: string, name: string): Promise<Response | undefined> {
  if (!pictureName.test(name)) return undefined
  const read = (ending: string): Promise<Buffer | undefined> =>
    readFile(`${companyFolder}${folder}/${name}.${ending}`).catch(() => undefined)
  const png = await read('png')
  const picture = png ?? (await read('svg'))
  return picture && request.body(new Uint8Array(picture), 200, { 'Content-Type': png ? 'image/png' : 'image/svg+xml' })
}
