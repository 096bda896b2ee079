import { documentPath } from '../../../wire/documents/documentPath.ts'
import type { Served } from './ZynPlugin.ts'

/** Where what the plugin asks the server for lies. */
export const hostOf = ({ edition, settings }: Pick<Served, 'edition' | 'settings'>): string => settings.hostUrl || edition.hostUrl()

/** Where a document of the server can be had. */
export function documentAddress(plugin: Pick<Served, 'edition' | 'settings'>, id: string, type: string): string {
  const { enterprise, documentParam, isViewOnly } = plugin.settings
  const more = { ENTERPRISE: enterprise, ...(documentParam && { DOC_PARAM: documentParam }) }
  return hostOf(plugin) + documentPath(id, type, more, isViewOnly)
}
