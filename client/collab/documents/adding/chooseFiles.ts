import type { ContentType } from '../contentTypes.ts'
import type { Served } from '../ZynPlugin.ts'

/** Where files come from. */
export type Source = 'camera' | 'gallery' | 'files'

/** Files that the user has chosen or photographed; none when he has changed his mind. */
export async function chooseFiles(_plugin: Served, _source: Source, _types: readonly ContentType[]): Promise<File[]> {
  throw new Error("Files can't be chosen yet.")
}
