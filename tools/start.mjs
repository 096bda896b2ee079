// Installs, builds and serves the client, with the sample company or in front of a real server: "npm start".
import { buildCommand } from './build.mjs'
import { needPackages, run } from './packages.mjs'

needPackages()
run(...buildCommand.split(' '))

const { preview } = await import('vite')
const server = await preview({ logLevel: 'warn' }).catch(({ message }) => {
  const { PORT } = process.env
  const isTaken = /already in use/.test(message)
  console.error(isTaken ? `Port ${PORT} is in use. Without PORT, "npm start" takes a free one.` : message)
  process.exit(1)
})
const user = server.config.plugins.find(({ name }) => name === 'standin-server')?.api.user
const who = user ? `as ${user.code} with the password ${user.password}` : `to ${process.env.SERVER} with your own user`
console.log(`\n  ${server.resolvedUrls.local[0]}\n\n  Sign in ${who}.\n`)
