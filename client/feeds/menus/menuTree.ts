import type { ExplorerMenuEntry } from '../../../wire/menus/explorer.ts'

/** The menus of an application. The top has no id of its own. */
export interface MenuTree {
  readonly folders: ReadonlyMap<string, ExplorerMenuEntry>
  /** What lies in a folder, in the order of the menu. */
  readonly levels: ReadonlyMap<string, readonly ExplorerMenuEntry[]>
}

export const top = ''

export function makeTree(entries: readonly ExplorerMenuEntry[]): MenuTree {
  const folders = new Map(entries.filter(({ kind }) => kind === 'A').map((entry) => [entry.id, entry]))
  const levels = new Map<string, ExplorerMenuEntry[]>([top, ...folders.keys()].map((id) => [id, []]))
  for (const entry of entries) levels.get(folderOf({ folders, levels }, entry.id))?.push(entry)
  return { folders, levels }
}

/** The folder in which an entry lies. Where the user may not see that one, the next above it. */
export function folderOf({ folders }: MenuTree, id: string): string {
  let above = idAbove(id)
  while (above !== top && !folders.has(above)) above = idAbove(above)
  return above
}

/** Of the levels 2 to 5 the deepest in use falls away: from "SFA.1.2.3.0.0" to "SFA.1.2.0.0.0". */
function idAbove(id: string): string {
  const parts = id.split('.')
  for (let level = 5; level > 1; level--) {
    const place = parts.length - 6 + level
    if (!Number(parts[place])) continue
    parts[place] = '0'
    return parts.join('.')
  }
  return top
}

/** The folders from the top down to this one. */
export function pathTo(tree: MenuTree, id: string): ExplorerMenuEntry[] {
  const folder = tree.folders.get(id)
  return folder ? [...pathTo(tree, folderOf(tree, id)), folder] : []
}

/** Where a path of ids ends, "~" between them; an object stands for its folder. */
export function findFolder(tree: MenuTree, path: string): string {
  const found = path.split('~').map((id) => (tree.folders.has(id) ? id : folderOf(tree, id)))
  return found.findLast((id) => id !== top) ?? top
}
