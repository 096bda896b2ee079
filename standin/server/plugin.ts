import type { Server } from 'node:http'
import { getRequestListener } from '@hono/node-server'
import type { Connect, Plugin } from 'vite'
import { app } from './app.ts'
import { servePush } from './push.ts'

interface Host {
  middlewares: Connect.Server
  httpServer: Pick<Server, 'on'> | null
}

/** Hangs the stand-in server on vite's own port, while developing, testing and playing the built client. */
export function standinServer(): Plugin {
  const answer = getRequestListener(app.fetch, { overrideGlobalObjects: false })
  const serve = ({ middlewares, httpServer }: Host): void => {
    middlewares.use((request, response, next) => {
      if (request.url?.startsWith('/vetra/')) answer(request, response)
      else next()
    })
    if (httpServer) servePush(httpServer)
  }
  return {
    name: 'standin-server',
    configureServer: (server) => serve(server as Host),
    configurePreviewServer: (server) => serve(server as Host),
  }
}
