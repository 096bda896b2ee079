import { fileURLToPath } from 'node:url'
import type { Plugin } from 'vite'

const file = (name: string): string => fileURLToPath(new URL(`../${name}`, import.meta.url))
const roots = [file('start/main.ts'), file('client/session/MZLogin.ts')]

/**
 * What a user needs to sign in comes as one file. Left to the bundler, each program and screen that shares a piece of it with the
 * login would cut it into smaller ones, and the form would wait for dozens of requests.
 */
export function startFile(): Plugin {
  const needed = new Set<string>()
  return {
    name: 'start-file',
    apply: 'build',
    config: () => ({
      build: { rolldownOptions: { output: { codeSplitting: { groups: [{ name: 'start', test: (id: string) => needed.has(id) }] } } } },
    }),
    buildEnd() {
      const add = (id: string): void => {
        if (needed.has(id) || /\.css$/.test(id)) return
        needed.add(id)
        for (const imported of this.getModuleInfo(id)?.importedIds ?? []) add(imported)
      }
      needed.clear()
      for (const root of roots) add(root)
    },
  }
}
