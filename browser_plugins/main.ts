/*
 * Offers the plugins to the page's own scripts and loads the code behind them only when it is
 * first needed. `load` waits for the edition and for the look together, so that plugins aren't
 * drawn before their styles are there.
 */
import { answerScript, type Done } from '../bridges/pages/answerScript.ts'
import { pluginNamespace } from '../bridges/pages/plugins/namespace.ts'
import { offer, onPage } from '../kit/window.ts'
import { contentTypes, keys } from './known.ts'

let look: Promise<void> | undefined
/** The client's own page has it, in the colours that its user has chosen. */
function dress(): Promise<void> {
  if (onPage('zynplugin.plugins.ContentPlugin')) return Promise.resolve()
  // Callers that come while the import runs share its promise. The handler below only clears the
  // field: the promise returned here still rejects, so `load` fails with it.
  look ??= import('./look.ts').then(({ addLook }) => addLook())
  look.catch(() => {
    look = undefined // the next one tries again
  })
  return look
}

const load = async () => {
  const [{ secondEdition }] = await Promise.all([import('./secondEdition.ts'), dress()])
  return secondEdition
}

const files = async () => (await import('./deviceFiles.ts')).deviceFiles

const { misc, ...namespace } = pluginNamespace({ keys, contentTypes, load })
const zynpluginext = {
  ...namespace,
  misc: {
    ...misc,
    getDocUsageLogDetailsWidget: async (ids: unknown, hostUrl?: string, callback?: (error: unknown, element?: HTMLElement) => void) => {
      // A failed import goes to the callback and leaves `ready` undefined, which skips the widget.
      const ready = await Promise.all([import('./usageLogWidget.ts'), load()]).catch((error) => void callback?.(error))
      if (ready) await ready[0].getDocUsageLogDetailsWidget(ready[1], ids, hostUrl, callback)
    },
  },
  device: {
    file: {
      fileExists: (folder: string | undefined, name: string, done?: Done): void =>
        answerScript(
          done,
          files().then(({ find }) => find(folder, name)),
        ),
      downloadFile: (id: string, folder: string | undefined, name: string, done?: Done): void =>
        answerScript(
          done,
          files().then(({ fetch }) => fetch(id, folder, name)),
        ),
    },
  },
}

offer({ zynpluginext }, { scriptsOnly: true })
if (!onPage('forError')) offer({ forError: async (image: HTMLImageElement) => (await import('./drawPerson.ts')).forError(image) })
// Called after both offers, so the page's function can already use them.
onPage('onZynRIALoaded')?.()
void dress()
