import { getRequestListener } from '@hono/node-server'
import type { Connect, Plugin } from 'vite'
import { app } from './app.ts'

/** Hangs the stand-in server on vite's own port, while developing, testing and playing the built client. */
export function standinServer(): Plugin {
  const answer = getRequestListener(app.fetch)
  const serve = (middlewares: Connect.Server): void => {
    middlewares.use((request, response, next) => {
      if (request.url?.startsWith('/vetra/')) answer(request, response)
      else next()
    })
  }
  return {
    name: 'standin-server',
    configureServer: ({ middlewares }) => serve(middlewares),
    configurePreviewServer: ({ middlewares }) => serve(middlewares),
  }
}
