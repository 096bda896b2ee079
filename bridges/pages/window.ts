import { session } from '../../client/core/session.ts'
import { offer } from '../../kit/window.ts'

/** What page scripts find the client's plugins in. */
export const zynplugin = {
  plugins: {},
  enums: {},
  metadata: {},
  clientwidgets: {},
  misc: {},
  device: { file: {} },
  JSException: { message: null },
}

/** Page scripts take a page that can't name its server for one that the server itself has sent. */
export function offerNamespace(): void {
  offer({ zynplugin }, { scriptsOnly: true })
  if (!session.hostedMode) offer({ _getHostURL: () => session.server.hostUrl.replace(/\/+$/, '') }, { scriptsOnly: true })
}
