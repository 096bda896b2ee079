import type { Exchange } from '../exchange.ts'

/** The pages of a packed document: by which name each is found, and what it is called. */
export const extractedPages: Exchange<{ docId: string }, { identity: string; title: string }[]> = {
  method: 'GET',
  path: ({ docId }) => `/vetra/extractedFiles/${encodeURIComponent(docId)}/${encodeURIComponent(docId)}.json`,
  parameters: () => ({}),
  read(text) {
    const { pages }: { pages?: unknown } = JSON.parse(text)
    if (!Array.isArray(pages)) throw new Error('No pages.')
    return pages.map(({ identity, title }) => ({ identity: String(identity), title: String(title || identity) }))
  },
}
