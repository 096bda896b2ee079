import { readFile } from 'node:fs/promises'
import { Hono } from 'hono'
import { companyFolder } from './readCompany.ts'

const folders: Record<string, string> = {
  '/vetra/images/:file': 'images',
  '/vetra/images/apps/:file': 'images/apps',
  '/vetra/images/menuImages/mob/:file': 'images/menuImages/mob',
  '/vetra/resource/images/users/:file': 'images/users',
  '/vetra/resource/images/wines/:file': 'images/wines',
}
const pictureName = /^([\p{L}\p{N} _-]+)\.png$/u

/** The company's pictures, at the addresses that a real server gives them. Clients ask for PNG; a drawing does as well. */
export const pictures = new Hono()

for (const [address, folder] of Object.entries(folders))
  pictures.get(address, async (request) => {
    const [, name] = pictureName.exec(request.req.param('file') ?? '') ?? []
    const read = (ending: string): Promise<Buffer | undefined> =>
      readFile(`${companyFolder}${folder}/${name}.${ending}`).catch(() => undefined)
    const png = name && (await read('png'))
    const picture = png || (name && (await read('svg')))
    if (!picture) return request.notFound()
    return request.body(new Uint8Array(picture), 200, { 'Content-Type': png ? 'image/png' : 'image/svg+xml' })
  })
