import { readdirSync } from 'node:fs'
import { join } from 'node:path'
import { fileURLToPath } from 'node:url'
import { defineConfig } from 'vite'
import { standinServer } from './standin/server/plugin.ts'
import { fewFiles } from './tools/fewFiles.ts'
import { fixedEntries, hostProgram } from './tools/hostProgram.ts'

const folder = (name: string): string => fileURLToPath(new URL(name, import.meta.url))
const pages = readdirSync(folder('start'), { recursive: true, encoding: 'utf8' }).filter((name) => name.endsWith('.html'))
/** The library for style sheets asks for them in Node only. */
const external = ['node:module', 'node:worker_threads']
const port = Number(process.env.PORT ?? 8080)
/** Only whoever names a port needs that one; everybody else gets the next free one, and is told which. */
const strictPort = Boolean(process.env.PORT)
/** A real server in place of the stand-in. The browser sees one address, so the server needn't know of this one. */
const { SERVER } = process.env
const proxy = SERVER ? { '/vetra': { target: SERVER, changeOrigin: true, ws: true } } : undefined

export default defineConfig({
  root: 'start',
  base: './',
  // README.md names them.
  envPrefix: 'MAP_',
  plugins: [hostProgram(), fewFiles(), ...(SERVER ? [] : [standinServer()])],
  build: {
    // OUT names the folder for all that is built and reported, so that two can run side by side.
    outDir: join(process.env.OUT ?? folder('.'), 'dist'),
    emptyOutDir: true,
    rolldownOptions: {
      external,
      input: { ...Object.fromEntries(pages.map((name) => [name.replace(/\.html$/, ''), folder(`start/${name}`)])), ...fixedEntries },
      output: {
        // Else files that several pages share run first, and the client looks for the stand-in phone before there is one.
        strictExecutionOrder: true,
        entryFileNames: ({ name }) => (name in fixedEntries ? '[name].js' : 'assets/[name]-[hash].js'),
      },
    },
  },
  // Bundled for the dev server, it would look for its binary in the wrong place.
  optimizeDeps: { exclude: ['@sqlite.org/sqlite-wasm'] },
  worker: { format: 'es', rolldownOptions: { external } },
  server: { port, proxy, strictPort, fs: { allow: [folder('.')] } },
  preview: { port, proxy, strictPort },
})
