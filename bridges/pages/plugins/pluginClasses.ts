/*
 * Makes the classes that page scripts construct, each a thin shell over a plugin whose code is
 * imported on demand. PagePlugin calls make when something is first asked, keeps its promise and
 * passes on what the page has told so far; the methods added here go through ask and so share that
 * one plugin. Two flags say how a form behaves when its code can't be had or when no page places
 * it.
 */
import type { CommentsPlugin as Comments } from '../../../client/collab/comments/CommentsPlugin.ts'
import type { ContentPlugin as Content } from '../../../client/collab/documents/ContentPlugin.ts'
import type { Edition } from '../../../client/collab/documents/Edition.ts'
import type { AttachmentsPlugin as Attachments } from '../../../client/collab/documents/strip/AttachmentsPlugin.ts'
import type { ImageInfo, ImageManner } from '../../../client/collab/documents/strip/images.ts'
import type { ZynUsagePlugin } from '../../../client/collab/documents/usage/ZynUsagePlugin.ts'
import type { PluginMode } from '../../../client/collab/documents/ZynPlugin.ts'
import type { ZynSharePlugin } from '../../../client/collab/sharing/ZynSharePlugin.ts'
import type { Constant } from './enums.ts'
import { PagePlugin } from './PagePlugin.ts'
import { tellMissing } from './tellMissing.ts'

type OnError = (error: string) => void
/** Pages hand over all sorts of things where a function may stand. */
const asFunction = <Call>(given: Call | undefined): Call | undefined => (typeof given === 'function' ? given : undefined)

/** The plugins of an edition, as page scripts make them. */
export const pluginClasses = (load: () => Promise<Edition>) => ({
  AttachmentsPlugin: class extends PagePlugin<Attachments> {
    /**
     * If the import or the load fails, ask forgets the promise, and the next request runs this
     * again.
     */
    protected make = async (): Promise<Attachments> =>
      new (await import('../../../client/collab/documents/strip/AttachmentsPlugin.ts')).AttachmentsPlugin(await load())

    /**
     * onError is handed over twice: the plugin gets it for its own work, ask for code that can't
     * be loaded.
     */
    requestImagesInfoArray = (onResult?: (images: ImageInfo[]) => void, onError?: OnError): void =>
      void this.ask((plugin) => plugin.requestImagesInfoArray(asFunction(onResult), asFunction(onError)), asFunction(onError))

    requestImageArray = (onResult?: (images: HTMLImageElement[]) => void, onError?: OnError): void =>
      void this.ask((plugin) => plugin.requestImageArray(asFunction(onResult), asFunction(onError)), asFunction(onError))

    createImageElement(
      ...[docId, fileType, fileName, uiMode, onImage, onError]: [string, string, string, Constant?, ImageManner['onImage']?, OnError?]
    ): HTMLImageElement {
      // The page gets this element at once and the plugin is handed the same one, so the page can
      // place it before any code has come.
      const image = new Image()
      const mode = uiMode && (String(uiMode) as PluginMode)
      void this.ask((plugin) => {
        plugin.createImageElement(docId, fileType, fileName, mode, asFunction(onImage), asFunction(onError), image)
      })
      return image
    }

    /**
     * There is no callback to report to, so a failed load goes to tellMissing.
     */
    previewFile = (docId: string, fileName: string, docType: string, flag?: unknown): void =>
      void this.ask((plugin) => plugin.previewFile(docId, fileName, docType, Boolean(flag)), tellMissing)
  },

  ContentPlugin: class extends PagePlugin<Content> {
    /**
     * With this, a form whose code can't be had is taken away instead of showing a text in its
     * place.
     */
    protected override readonly fillsWindow = true
    protected make = async (): Promise<Content> =>
      new (await import('../../../client/collab/documents/ContentPlugin.ts')).ContentPlugin(await load())

    /**
     * Unlike setOffline or dispose, this starts the loading itself; what was told before still
     * reaches the plugin first.
     */
    disableSwipeNavigation = (): void => void this.ask((plugin) => plugin.disableSwipeNavigation())
  },

  SharePlugin: class extends PagePlugin<ZynSharePlugin> {
    protected override readonly fillsWindow = true
    /**
     * A page that only calls getAddUI sees the form all the same: a timer opens it if it is in no
     * document by then.
     */
    protected override readonly showsItself = true
    protected make = async (): Promise<ZynSharePlugin> =>
      new (await import('../../../client/collab/sharing/ZynSharePlugin.ts')).ZynSharePlugin(await load())

    /**
     * Replaces the form maker of the base class, so a call neither makes an element nor loads
     * code.
     */
    override getEditUI = (): undefined => undefined
    override getViewUI = (): undefined => undefined
  },

  CommentsPlugin: class extends PagePlugin<Comments> {
    protected make = async (): Promise<Comments> =>
      new (await import('../../../client/collab/comments/CommentsPlugin.ts')).CommentsPlugin(await load())

    override getEditUI = (): undefined => undefined
    override getViewUI = (): undefined => undefined
  },

  UsagePlugin: class extends PagePlugin<ZynUsagePlugin> {
    protected override readonly fillsWindow = true
    protected override readonly showsItself = true
    protected make = async (): Promise<ZynUsagePlugin> =>
      new (await import('../../../client/collab/documents/usage/ZynUsagePlugin.ts')).ZynUsagePlugin(await load())

    override getEditUI = (): undefined => undefined
    override getViewUI = (): undefined => undefined
  },
})
