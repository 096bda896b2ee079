import { debug } from '../../kit/log.ts'
import { offer } from '../../kit/window.ts'
import { hasPhone } from './bridge.ts'
import { makeWrappers } from './wrappers.ts'

/** Puts the native plugins on the page, for scripts. One that the native side has put there itself stays. */
export function offerPlugins(say: (message: string) => void): void {
  if (!hasPhone()) return
  const given = (window as { plugins?: object }).plugins
  // The native side calls `recall` when its Bluetooth link has gone; who sends a document connects anew.
  const recall = (): void => debug('The Bluetooth link has gone.')
  offer({ plugins: { ...makeWrappers(say), ...given }, recall }, { scriptsOnly: true })
}

/** Where an Android phone lets the app keep its files, as the bridge names it. */
export const applicationStorage = (): string | undefined =>
  (window as { phoneBridge?: { file?: { applicationStorageDirectory?: string } } }).phoneBridge?.file?.applicationStorageDirectory
