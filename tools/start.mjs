// Installs, builds and serves the client with the sample company: "npm start".
import { needPackages, run } from './packages.mjs'

needPackages()
run('npx', 'vite', 'build', '--logLevel', 'warn')

const { preview } = await import('vite')
const server = await preview({ logLevel: 'warn' })
const { port } = server.httpServer.address()
console.log(`\n  http://localhost:${port}/\n\n  Sign in as DEMO with the password demo.\n`)
