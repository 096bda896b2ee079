// Installs, builds and serves the client, with the sample company or in front of a real server: "npm start".
import { needPackages, run } from './packages.mjs'

needPackages()
run('npx', 'vite', 'build', '--logLevel', 'warn')

const { preview } = await import('vite')
const port = process.env.PORT ?? 8080
const server = await preview({ logLevel: 'warn' }).catch((error) => {
  const isTaken = /already in use/.test(error.message)
  console.error(isTaken ? `Port ${port} is in use. Choose another: PORT=${Number(port) + 1} npm start` : error.message)
  process.exit(1)
})
const user = server.config.plugins.find(({ name }) => name === 'standin-server')?.api.user
const who = user ? `as ${user.code} with the password ${user.password}` : `to ${process.env.SERVER} with your own user`
console.log(`\n  http://localhost:${port}/\n\n  Sign in ${who}.\n`)
