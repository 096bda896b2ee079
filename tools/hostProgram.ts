import { fileURLToPath } from 'node:url'
import type { Plugin } from 'vite'

const folder = fileURLToPath(new URL('../components/', import.meta.url))
const programs = ['main', 'trial']

/** The component host: programs under names that don't change from build to build, `hostplugin/main.js` and that of its trial page. */
export const hostEntries = Object.fromEntries(programs.map((name) => [`hostplugin/${name}`, `${folder}${name}.ts`]))

/** The dev server has them under the same names. */
export const hostProgram = (): Plugin => ({
  name: 'host-program',
  // Vite looks for libraries in all pages, and finds no file for the programs of the trial page.
  config: () => ({ optimizeDeps: { entries: ['*.html', '../components/*.ts'] } }),
  configureServer({ middlewares }) {
    middlewares.use((request, _, next) => {
      const [, name = ''] = /^\/hostplugin\/(\w+)\.js/.exec(request.url ?? '') ?? []
      if (programs.includes(name)) request.url = `/@fs${folder}${name}.ts`
      next()
    })
  },
})
