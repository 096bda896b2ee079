import { fileURLToPath } from 'node:url'
import type { Plugin } from 'vite'

const file = (name: string): string => fileURLToPath(new URL(`../${name}`, import.meta.url))

/** The component host, and the program of its trial page. */
export const hostEntries: Record<string, string> = {
  'hostplugin/main': file('components/main.ts'),
  'hostplugin/trial': file('components/trial.ts'),
}

/** Programs that pages load under names that don't change from build to build: "hostplugin/main.js". */
export const fixedEntries: Record<string, string> = { ...hostEntries, 'zynpluginext/main': file('browser_plugins/main.ts') }

/** The dev server has them under the same names. */
export const hostProgram = (): Plugin => ({
  name: 'host-program',
  // Vite looks for libraries in all pages, and finds no file for the programs of the trial pages.
  config: () => ({ optimizeDeps: { entries: ['*.html', '../components/*.ts', '../browser_plugins/main.ts'] } }),
  configureServer({ middlewares }) {
    middlewares.use((request, _, next) => {
      const [, name = ''] = /^\/(\w+\/\w+)\.js(?:\?|$)/.exec(request.url ?? '') ?? []
      if (name in fixedEntries) request.url = `/@fs${fixedEntries[name]}`
      next()
    })
  },
})
