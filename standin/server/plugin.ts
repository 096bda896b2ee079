import type { Server } from 'node:http'
import { getRequestListener } from '@hono/node-server'
import { DOMParser, Element } from 'linkedom'
import type { Connect, Plugin } from 'vite'
import { app } from './app.ts'
import { servePush } from './push.ts'
import { company, companyFolders } from './readCompany.ts'

// Requests are read with the client's own readers.
Object.assign(globalThis, { DOMParser })
// The library's own gives "&amp;" for the "&" of an attribute in XML; keys with such signs would come back as other keys.
Element.prototype.getAttribute = function (name: string) {
  return this.getAttributeNode(name)?.value ?? null
}

interface Host {
  middlewares: Connect.Server
  httpServer: Pick<Server, 'on'> | null
}

/** Hangs the stand-in server on vite's own port, while developing, testing and playing the built client. */
export function standinServer(): Plugin {
  const answer = getRequestListener(app.fetch, { overrideGlobalObjects: false })
  const serve = ({ middlewares, httpServer }: Host): void => {
    middlewares.use((request, response, next) => {
      // The client as a browser gets it: from its server.
      request.url = request.url?.replace(/^\/vetra\/ZynBROWSER\//, '/')
      if (request.url?.startsWith('/vetra/')) answer(request, response)
      else next()
    })
    if (httpServer) servePush(httpServer)
  }
  return {
    name: 'standin-server',
    /** Whoever starts the server tells by whom it can be tried. */
    api: { user: company.users[0] },
    configureServer(server) {
      serve(server as Host)
      server.watcher.add(companyFolders).on('all', (_, path) => {
        if (companyFolders.some((folder) => path.startsWith(folder))) void server.restart()
      })
    },
    configurePreviewServer: (server) => serve(server as Host),
  }
}
