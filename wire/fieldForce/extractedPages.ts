import { readEach } from '../../kit/texts/jsonValues.ts'
import { readObject } from '../../kit/texts/readObject.ts'
import type { Exchange } from '../exchange.ts'

/** The pages of a packed document: by which name each is found, and what it is called. */
export const extractedPages: Exchange<{ docId: string }, { identity: string; title: string }[]> = {
  needs: 'proof',
  method: 'GET',
  path: ({ docId }) => `/vetra/extractedFiles/${encodeURIComponent(docId)}/${encodeURIComponent(docId)}.json`,
  parameters: () => ({}),
  read: (text) =>
    readEach('pages', readObject(text)?.pages, ({ identity, title }) => {
      if (!identity) throw new Error('A page that nobody can find.')
      return { identity: String(identity), title: String(title || identity) }
    }),
}
