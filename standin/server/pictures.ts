import { readFile } from 'node:fs/promises'
import { Hono } from 'hono'
import { companyFolder } from './readCompany.ts'

const folders: Record<string, string> = {
  '/vetra/images': 'images',
  '/vetra/images/apps': 'images/apps',
  '/vetra/resource/images/users': 'images/users',
}

/** The company's pictures, at the addresses that a real server gives them. */
export const pictures = new Hono()

for (const [address, folder] of Object.entries(folders))
  pictures.get(`${address}/:name{[\\p{L}\\p{N}_.-]+\\.(png|svg)}`, async (request) => {
    const name = request.req.param('name')
    try {
      const type = name.endsWith('.svg') ? 'image/svg+xml' : 'image/png'
      return request.body(new Uint8Array(await readFile(`${companyFolder}${folder}/${name}`)), 200, { 'Content-Type': type })
    } catch {
      return request.notFound()
    }
  })
