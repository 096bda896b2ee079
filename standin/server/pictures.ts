import { readFile } from 'node:fs/promises'
import { type Context, Hono } from 'hono'
import { companyFolder } from './readCompany.ts'

const folders: Record<string, string> = {
  '/vetra/images/:file': 'images',
  '/vetra/images/apps/:file': 'images/apps',
  '/vetra/images/menuImages/mob/:file': 'images/menuImages/mob',
  '/vetra/resource/images/users/:file': 'images/users',
}
const pictureName = /^[\p{L}\p{N} _-]+$/u

/** The company's pictures, at the addresses that a real server gives them. Clients ask for PNG; a drawing does as well. */
export const pictures = new Hono()

for (const [address, folder] of Object.entries(folders))
  pictures.get(address, async (request) => {
    const [, name = ''] = /^(.*)\.png$/.exec(request.req.param('file') ?? '') ?? []
    return (await sendPicture(request, folder, name)) ?? request.notFound()
  })

/** What values of fields look like. Most have no picture, and clients know how to help themselves. */
pictures.get('/vetra/CustomMenuImageServlet', async (request) => {
  const picture = await sendPicture(request, 'images/values', request.req.query('fldValue') ?? '')
  return picture ?? request.text('')
})

async function sendPicture(request: Context, folder: string, name: string): Promise<Response | undefined> {
  if (!pictureName.test(name)) return undefined
  const read = (ending: string): Promise<Buffer | undefined> =>
    readFile(`${companyFolder}${folder}/${name}.${ending}`).catch(() => undefined)
  const png = await read('png')
  const picture = png ?? (await read('svg'))
  return picture && request.body(new Uint8Array(picture), 200, { 'Content-Type': png ? 'image/png' : 'image/svg+xml' })
}
