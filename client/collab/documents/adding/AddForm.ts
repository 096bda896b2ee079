import { type RenderOptions, render, type TemplateResult } from 'lit'
import { endingWith } from '../../../../kit/endingWith.ts'
import { fillIn } from '../../../../kit/fillIn.ts'
import { leaveRoomForKeyboard } from '../../../../kit/keyboard.ts'
import { logged } from '../../../../kit/log.ts'
import type { DocumentType, FileLimits } from '../../../../wire/documents/documentTypes.ts'
import type { AttachedDocument } from '../../../../wire/documents/documentXml.ts'
import { text as frame } from '../../../core/texts.ts'
import { text } from '../../texts.ts'
import type { ContentPlugin } from '../ContentPlugin.ts'
import type { ContentType } from '../contentTypes.ts'
import { leaveForm } from '../openForm.ts'
import type { Chooser, ChooserManner } from './Chooser.ts'
import { type ChosenFile, type Found, isSame, makeChosenFile } from './ChosenFile.ts'
import { ContentLibraryPlugin } from './ContentLibraryPlugin.ts'
import { checkFiles, takes } from './checkFiles.ts'
import { chooseFiles, fileForm, type Source } from './chooseFiles.ts'
import { drawChosenFiles } from './drawChosenFiles.ts'
import { drawSources } from './drawSources.ts'
import { drawTypes } from './drawTypes.ts'
import { drawUpload } from './drawUpload.ts'
import { FilePictures } from './FilePictures.ts'
import { contentTypesOf, placesFor, recordTakes } from './recordTakes.ts'
import { uploadDocuments } from './uploadDocuments.ts'
import { WritingPad } from './WritingPad.ts'

export interface Sending {
  files: readonly ChosenFile[]
  arrived: ReadonlySet<ChosenFile>
  now?: ChosenFile
  percent: number
}

const steps = {
  types: { draw: drawTypes, styles: 'sheet options' },
  sources: { draw: drawSources, styles: 'sheet options' },
  files: { draw: drawChosenFiles, styles: 'dialog-page' },
  uploading: { draw: drawUpload, styles: 'dialog-page' },
} satisfies Record<string, { draw(form: AddForm): TemplateResult; styles: string }>
type Step = keyof typeof steps | 'chooser'

/** New documents for a record, step by step: of which type, from where, what is said about each, and how they fare on their way. */
export class AddForm {
  readonly element = document.createElement('div')
  types: DocumentType[] = []
  type?: DocumentType
  files: readonly ChosenFile[] = []
  /** Why files have not arrived. */
  errors: ReadonlyMap<ChosenFile, string> = new Map()
  /** Files without the description that they need. */
  undescribed: ReadonlySet<ChosenFile> = new Set()
  readonly pictures: FilePictures
  /** Files whose further options are open. */
  readonly opened = new Set<ChosenFile>()
  sending?: Sending
  /** How many have arrived since the form was opened. */
  added = 0
  #step: Step = 'types'
  #chooser?: { screen: Chooser; left: AbortController }
  #limits: FileLimits = { largest: 0, longestName: 0, forbidden: '' }
  #ids = 0
  readonly #input: HTMLInputElement
  readonly #options: RenderOptions
  readonly #closed = new AbortController()

  constructor(
    readonly plugin: ContentPlugin,
    /** The document in whose place the new ones come. */
    public replaced?: AttachedDocument,
  ) {
    this.pictures = new FilePictures(plugin)
    const { form, input } = fileForm(plugin.settings.choosesSeveral)
    this.#input = input
    this.#options = { renderBefore: form }
    this.element.append(form)
    this.element.role = 'dialog'
    this.element.addEventListener('close', () => this.#end(), { once: true })
    this.element.addEventListener('cancel', (event) => {
      event.preventDefault()
      void this.back()
    })
    leaveRoomForKeyboard(this.element, this.#closed.signal)
    if (plugin.settings.isHosted) this.#takeDropped()
  }

  get title(): string {
    if (this.#step === 'types') return fillIn(text.addTo, this.plugin.settings.refId || text.attachments)
    return this.type?.docType || text.attachments
  }

  get contentTypes(): ContentType[] {
    return this.type ? contentTypesOf(this.plugin, this.type) : []
  }

  /** Asks what the record takes, and begins with what there is to choose. */
  async begin(): Promise<void> {
    const taken = await recordTakes(this.plugin, this.replaced)
    if (this.#closed.signal.aborted) return
    if (taken.kind === 'refused') return this.#giveUp(taken.message)
    this.types = taken.types
    this.#limits = taken.limits
    if (this.types.length > 1) return this.#show('types')
    const { free, most, attached } = this.places(this.types[0]!)
    if (!free) return this.#giveUp(fillIn(text.noMore, most, attached))
    this.chooseType(this.types[0]!)
  }

  places(type: DocumentType): ReturnType<typeof placesFor> {
    return placesFor(this.plugin, type, this.added, Boolean(this.replaced))
  }

  chooseType(type: DocumentType): void {
    this.type = type
    this.#show('sources')
  }

  addMore = (): void => this.#show('sources')

  async choose(source: Source, types: readonly ContentType[]): Promise<void> {
    const files = await logged('ContentPlugin', 'chooseFiles', () => chooseFiles(this.plugin, source, types, this.#input))
    if (files?.length) await this.take(files.map((content) => ({ name: content.name, size: content.size, content })))
  }

  openLibrary = (): void =>
    this.#open((manner) => {
      const takesFile = (name: string): boolean => takes(this.plugin.edition, this.contentTypes, name)
      return new ContentLibraryPlugin(this.plugin, takesFile, manner)
    })

  write = (): void => this.#open((manner) => new WritingPad(this.title, manner))

  #open(make: (manner: ChooserManner) => Chooser): void {
    const left = endingWith(this.#closed.signal)
    const chosen = (found: readonly Found[]): void => {
      this.#leaveChooser()
      if (found.length) void this.take(found)
    }
    const screen = make({ redraw: () => left.signal.aborted || this.redraw(), chosen, back: this.back, until: left.signal })
    this.#chooser = { screen, left }
    this.#show('chooser')
    const failed = (): void => {
      this.#leaveChooser()
      void this.plugin.edition.say(frame.notLoaded)
    }
    void logged('ContentPlugin', 'openChooser', () => screen.load(), failed)
  }

  #leaveChooser(): void {
    this.#chooser?.left.abort()
    this.#chooser = undefined
    this.#show(this.files.length ? 'files' : 'sources')
  }

  /** Takes what can be added, and says why the rest can't. */
  async take(found: readonly Found[]): Promise<void> {
    if (!this.type || this.sending || this.#closed.signal.aborted) return
    const { edition, settings } = this.plugin
    const fresh = found.filter((one) => !this.files.some((known) => isSame(known, one)))
    const { taken, message } = checkFiles(fresh, edition, this.contentTypes, this.#limits)
    const { free, most, attached } = this.places(this.type)
    const selected = this.files.length + taken.length
    const added = taken.slice(0, Math.max(0, free - this.files.length))
    this.files = [...this.files, ...added.map((one) => makeChosenFile(++this.#ids, one, settings.firstDescription))]
    if (this.files.length) this.#show('files')
    const messages = [message, selected > free ? fillIn(text.tooMany, most, selected, attached) : ''].filter(Boolean)
    if (messages.length) await edition.say(messages.join('\n\n'))
  }

  remove(file: ChosenFile): void {
    this.files = this.files.filter((one) => one !== file)
    this.redraw()
  }

  back = async (): Promise<void> => {
    if (this.sending) return
    if (this.#step === 'sources' && this.files.length) return this.#show('files')
    const { edition } = this.plugin
    if (this.#chooser) {
      const { loss } = this.#chooser.screen
      if (!loss || (await edition.confirm(loss, text.discard, text.keep, true))) this.#leaveChooser()
      return
    }
    if (this.files.length && !(await edition.confirm(text.discardFiles, text.discard, text.keep, true))) return
    this.files = []
    this.errors = new Map()
    if (this.#step !== 'types' && this.types.length > 1) this.#show('types')
    else leaveForm(this.element)
  }

  /** Sends what is chosen. What doesn't arrive stays, with all that was said about it. */
  done = async (): Promise<void> => {
    const { edition, settings } = this.plugin
    if (this.sending) return
    if (!this.files.length) return edition.say(text.selectFiles)
    this.undescribed = new Set(settings.description === 'required' ? this.files.filter(({ description }) => !description.trim()) : [])
    const [first] = this.undescribed
    if (first) {
      this.redraw()
      this.element.querySelector<HTMLElement>(`#DESCR_${first.id}`)?.focus()
      return
    }
    const failures = await this.#send()
    this.files = failures.map(({ file }) => file)
    this.errors = new Map(failures.map(({ file, error }) => [file, error]))
    const error = failures.find((one) => one.error)?.error
    if (!failures.length) leaveForm(this.element)
    else if (!this.#closed.signal.aborted) this.#show('files')
    if (error) await edition.say(`${fillIn(text.notUploaded, failures.length)}\n${error}`)
  }

  async #send(): ReturnType<typeof uploadDocuments> {
    const arrived = new Set<ChosenFile>()
    const tell = (news: Partial<Sending>): void => {
      this.sending = { files: this.files, arrived, percent: 0, ...this.sending, ...news }
      this.redraw()
    }
    this.sending = { files: this.files, arrived, percent: 0 }
    this.#show('uploading')
    try {
      return await uploadDocuments(this.plugin, this.files, {
        documentType: this.type?.docType ?? '',
        replaced: this.replaced,
        moved: (now, percent) => tell({ now, percent }),
        arrived: (file) => {
          arrived.add(file)
          // What was replaced has left its place to the first one.
          if (this.replaced) this.replaced = undefined
          else this.added++
          tell({})
        },
      })
    } finally {
      this.sending = undefined
    }
  }

  redraw(): void {
    if (this.#closed.signal.aborted) return
    const screen = this.#chooser?.screen
    const { draw, styles } = this.#step === 'chooser' ? { draw: () => screen?.draw(), styles: screen?.styles } : steps[this.#step]
    this.element.className = `addDocuments ${styles}`
    this.element.ariaLabel = this.title
    render(draw(this), this.element, this.#options)
  }

  #show(step: Step): void {
    this.#step = step
    this.redraw()
    this.element.scrollTop = 0
    this.element.focus({ preventScroll: true })
  }

  async #giveUp(message: string): Promise<void> {
    leaveForm(this.element)
    if (message) await this.plugin.edition.say(message)
  }

  #takeDropped(): void {
    this.element.addEventListener('dragover', (event) => event.preventDefault())
    this.element.addEventListener('drop', (event) => {
      event.preventDefault()
      const files = [...(event.dataTransfer?.files ?? [])]
      if (files.length) void this.take(files.map((content) => ({ name: content.name, size: content.size, content })))
    })
  }

  #end(): void {
    this.#closed.abort()
    this.pictures.forget()
  }
}
