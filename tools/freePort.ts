import type { AddressInfo } from 'node:net'
import { createServer } from 'node:net'

/** A port that nobody uses. The system names another one each time, so that those who ask at once don't get the same. */
export const freePort = (): Promise<number> =>
  new Promise((done) => {
    const server = createServer().listen(0, () => {
      const { port } = server.address() as AddressInfo
      server.close(() => done(port))
    })
  })
