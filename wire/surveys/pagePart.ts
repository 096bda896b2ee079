import type { Exchange } from '../exchange.ts'

/** Markup that a survey fetches itself: whatever address it names, it lies below the server. */
export const pagePart: Exchange<{ path: string }, string> = {
  needs: 'answer',
  method: 'POST',
  path: ({ path }) => path.replace(/^[\s/\\]*/, '/'),
  body: 'none',
  parameters: () => ({}),
  read: (text) => text,
  isReply: () => true,
}
