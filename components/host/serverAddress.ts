import { keyValueStore } from '../../kit/stores/keyValueStore.ts'
import { onPage } from '../../kit/window.ts'

/**
 * The server of a phone. A page that comes from its server has none: its requests go to paths beside the page. What is stored belongs to
 * the tab that was signed in last, so it serves only pages that don't know their own server.
 */
export const getHostURL = (): string => onPage<() => string>('getQVHostURL')?.() ?? keyValueStore.get('HOST_URL') ?? ''

/** Where the pictures of components lie. */
export const getAssetImageURL = (): string => `${getHostURL() ? '' : '/vetra/ZynBROWSER/'}hostplugin/assets/images`

/** Always below the server, whatever the path begins with. */
export const belowServer = (path: string): string => `${getHostURL()}/${path.replace(/^\/+/, '')}`
