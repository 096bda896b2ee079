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
  start: files('start/main.ts', 'client/session/MZLogin.ts'),
  // What pages of others need of the document plugins before anybody asks for a document, and below what they need then.
  zynpluginext: files('browser_plugins/known.ts'),
  menus: files(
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

/** The files above, and whatever else there is as the bundler cuts it. */
export function fewFiles(): Plugin {
  /** Module -> the file that it comes in; none for what the component host has, too: it is no reason to load the client's. */
  const places = new Map<string, string | undefined>()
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
              groups: Object.keys(parts).map((name) => ({ name, test: (id: string) => places.get(id) === name })),
            },
          },
        },
      },
    }),
    buildEnd() {
      const add = (id: string, place: string | undefined, isWhole = false): void => {
        if (places.has(id) || /\.css$/.test(id)) return
        places.set(id, place)
        const { importedIds = [], dynamicallyImportedIds = [] } = this.getModuleInfo(id) ?? {}
        for (const imported of importedIds) add(imported, place, isWhole)
        if (isWhole) for (const imported of dynamicallyImportedIds) add(imported, place, isWhole)
      }
      places.clear()
      const { start, ...others } = parts
      for (const root of start!) add(root, 'start')
      for (const root of Object.values(hostEntries)) add(root, undefined, true)
      for (const [place, roots] of Object.entries(others)) for (const root of roots) add(root, place)
    },
  }
}
