import { readFile } from 'node:fs/promises'
import { createRequire } from 'node:module'
import { Hono } from 'hono'
import { getMimeType } from 'hono/utils/mime'
import type { Asked } from '../answers.ts'
import { findFile } from './attached.ts'
import { unzip } from './unzip.ts'

/** By the ids of the documents that they come from. */
const extracted = new Map<string, ReturnType<typeof unzip>>()

/** Gets a document ready for a browser. The answer is where the viewer finds it, written as the real server does; a packed one needs none. */
export function prepare({ visitor, values }: Asked): string {
  const { DOC_ID: id = '', NO_EXTRACT } = values
  const pages = `${id}-pages`
  if (NO_EXTRACT !== 'false') return `rest\\stream\\${findFile(visitor, pages) ? pages : id}`
  extracted.set(id, unzip(findFile(visitor, id)!.content))
  return ''
}

const listPages = (files: ReturnType<typeof unzip>): { identity: string; title: string }[] =>
  [...files].flatMap(([identity, content]) => {
    const [, title = identity] = /<title>([^<]*)/.exec(new TextDecoder().decode(content)) ?? []
    return identity.endsWith('.html') ? { identity, title } : []
  })

const library = createRequire(import.meta.url)
  .resolve('pdfjs-dist')
  .replace(/[^/\\]*$/, '')

/** The server's viewer of documents, and the pages that came packed: those are given out to anybody, for the frames in which they run send no cookie. */
export const shownPages = new Hono()

shownPages.get('/vetra/webwxp/js/ViewerJS/', async (request) =>
  request.html(await readFile(new URL('./viewerPage.html', import.meta.url), 'utf8')),
)
shownPages.get('/vetra/webwxp/js/ViewerJS/:file{pdf[.a-z]*[.]mjs}', async (request) => {
  const script = await readFile(library + request.req.param('file'))
  return request.body(new Uint8Array(script), 200, { 'Content-Type': 'text/javascript' })
})
shownPages.get('/vetra/extractedFiles/:id/:path{.+}', (request) => {
  const { id, path } = request.req.param()
  const files = extracted.get(id)
  if (files && path === `${id}.json`) return request.json({ pages: listPages(files) })
  const file = files?.get(path)
  return file ? request.body(file, 200, { 'Content-Type': getMimeType(path) ?? 'application/octet-stream' }) : request.notFound()
})
