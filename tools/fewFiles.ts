import { fileURLToPath } from 'node:url'
import type { Plugin } from 'vite'
import { hostEntries } from './hostProgram.ts'

const files = (...names: string[]): string[] => names.map((name) => fileURLToPath(new URL(`../${name}`, import.meta.url)))

/**
 * What comes as one file, in the order in which a user needs it: each with the screens that it is for, and without what is in a file
 * before it. Left to the bundler, each program and screen that shares a piece of another would cut it into smaller ones, and the user would
 * wait for dozens of requests.
 */
const parts: Record<string, string[]> = {
  start: [
    ...files('start/main.ts', 'start/functions/loadHostScript.ts', 'start/entrances/redirects.ts'),
    '\0vite/modulepreload-polyfill.js', // the bundler's own, for every page
  ],
  // What pages of others need of the document plugins before anybody asks for a document, and below what they need then.
  zynpluginext: files('browser_plugins/known.ts'),
  menus: files(
    'client/session/workplace/ApplicationsPage.ts',
    'client/session/connections/ZynApplicationsPanel.ts',
    'client/session/menus/ZynUserInfo.ts',
    'client/session/menus/ZynSlideMenuPanel.ts',
    'client/feeds/menus/ZynOptionsPanel.ts',
    'client/feeds/menus/FavouritePanel.ts',
    'client/feeds/menus/ZynExplorerPanel.ts',
    'client/session/credentials/openOneTimeCode.ts',
  ),
  documents: files(
    'browser_plugins/secondEdition.ts',
    'bridges/pages/plugins/previews.ts',
    'client/collab/sharing/ZynSharePlugin.ts',
    'client/collab/comments/CommentsPlugin.ts',
    'client/collab/documents/usage/ZynUsagePlugin.ts',
  ),
  records: files(
    'client/feeds/list/ZynLinkContainer.ts',
    'client/editor/ZynEditorContainer.ts',
    'client/editor/ZynTransEditor.ts',
    'start/recordOptions.ts',
    'start/formats.ts',
  ),
}

/** Of each of these the component host has a few modules, too. They come in a second file: for a drawing it needn't load the client's screens. */
const pieces = (part: string): string => `${part}Pieces`

/** The files above, and whatever else there is as the bundler cuts it. */
export function fewFiles(): Plugin {
  /** Module -> the file that it comes in. */
  const places = new Map<string, string>()
  return {
    name: 'few-files',
    apply: 'build',
    config: () => ({
      build: {
        chunkSizeWarningLimit: 1000, // kB: they are large on purpose
        rolldownOptions: {
          checks: { ineffectiveDynamicImport: false }, // what is loaded later may be here already
          output: {
            codeSplitting: {
              includeDependenciesRecursively: false,
              groups: Object.keys(parts)
                .flatMap((part) => [part, pieces(part)])
                .map((name) => ({ name, test: (id: string) => places.get(id) === name })),
            },
          },
        },
      },
    }),
    buildEnd() {
      /** All that these need, and with `isWhole` also what they load later. */
      const collect = (roots: string[], isWhole = false, found = new Set<string>()): Set<string> => {
        for (const id of roots) {
          if (found.has(id) || /\.css$/.test(id)) continue
          found.add(id)
          const { importedIds = [], dynamicallyImportedIds = [] } = this.getModuleInfo(id) ?? {}
          collect([...importedIds, ...(isWhole ? dynamicallyImportedIds : [])], isWhole, found)
        }
        return found
      }
      places.clear()
      const ofHost = collect(Object.values(hostEntries), true)
      for (const [part, roots] of Object.entries(parts))
        for (const id of collect(roots)) if (!places.has(id)) places.set(id, part !== 'start' && ofHost.has(id) ? pieces(part) : part)
    },
  }
}
