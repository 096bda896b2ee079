/*
 * Builds the object through which page scripts reach the document plugins, from an edition's names
 * and a function that loads it. The constants made from those names are shared: metadataMap gets
 * the same MetadataKey table that pages read, because getObject keeps only keys that are identical
 * to its constants. The preview functions pass through withPreviews, which loads the preview code
 * and the edition together before it hands the call on.
 */
import type { ContentType } from '../../../client/collab/documents/contentTypes.ts'
import type { Edition } from '../../../client/collab/documents/Edition.ts'
import type { MetadataKey } from '../../../client/collab/documents/metadataKeys.ts'
import { errorText } from '../../../kit/log.ts'
import { enumeration } from './enums.ts'
import { JSException } from './exceptions.ts'
import { MetadataValue, metadataMap } from './metadata.ts'
import { pluginClasses } from './pluginClasses.ts'
import type { Previews } from './previews.ts'
import { tellMissing } from './tellMissing.ts'
import { PopupPanel, Widget } from './widgets.ts'

/** An edition of the document plugins, as far as pages see it before anything is loaded. */
interface Exported {
  keys: readonly MetadataKey[]
  contentTypes: readonly ContentType[]
  load(): Promise<Edition>
}

/** What page scripts find under the name of an edition. All of it stands at once; the plugins' code comes with the first form. */
export function pluginNamespace({ keys, contentTypes, load }: Exported) {
  const enums = {
    Layout: enumeration(['THUMBNAIL', 'FULLVIEW']),
    ContentType: enumeration(contentTypes),
    MetadataKey: enumeration(keys),
    HandlerType: enumeration(['DONE_HANDLER', 'FILE_ATTACH_HANDLER']),
    FullUILayout: enumeration(['FEED_LAYOUT', 'CARD_LAYOUT']),
    ZynPluginUI: enumeration(['ADD', 'EDIT', 'VIEW']),
  }
  // Only a failed load reaches missing, and then use is not run. What use itself throws rejects
  // the promise given back, so a caller that cares has to catch it.
  const withPreviews = async (use: (all: Previews) => unknown, missing: (error: unknown) => unknown = tellMissing): Promise<void> => {
    const ready = await Promise.all([import('./previews.ts'), load()]).catch((error) => void missing(error))
    if (ready) await use(ready[0].previews(ready[1]))
  }
  const misc = {
    previewSingleDocument: (...given: Parameters<Previews['previewSingleDocument']>) =>
      withPreviews((all) => all.previewSingleDocument(...given)),
    // The third argument is the page's own error callback: it hears of a failed load in place of
    // tellMissing.
    requestImageArray: (...given: Parameters<Previews['requestImageArray']>) =>
      withPreviews(
        (all) => all.requestImageArray(...given),
        (error) => given[2]?.(errorText(error)),
      ),
    previewMultipleDocument: (...given: Parameters<Previews['previewMultipleDocument']>) =>
      withPreviews((all) => all.previewMultipleDocument(...given)),
    getCachedImage(address: string, id: string, kind: string): HTMLImageElement {
      const image = new Image()
      const tell = (error: unknown): void =>
        console.error(`Exception in window[defaultNamespace].misc.getCachedImage [${errorText(error)}]`)
      // The image is given back while this still runs. A failed load reaches tell as missing, a
      // failure while showing reaches it through the catch, so either ends in the log.
      withPreviews((all) => all.showCachedImage(image, address, id, kind), tell).catch(tell)
      return image
    },
  }
  return {
    plugins: pluginClasses(load),
    enums,
    metadata: { PluginMetadata: metadataMap(enums.MetadataKey), MetadataValue },
    clientwidgets: { Widget, PopupPanel },
    misc,
    JSException,
  }
}
