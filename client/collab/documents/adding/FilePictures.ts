import { showPicture } from '../../../../kit/popups/showPicture.ts'
import { getFileExtension } from '../../../core/fileTypes.ts'
import { contentTypeOf } from '../contentTypes.ts'
import { documentAddress } from '../documentAddress.ts'
import { typeIcon } from '../typeIcon.ts'
import type { Served } from '../ZynPlugin.ts'
import type { ChosenFile } from './ChosenFile.ts'

/** The marks of chosen files: a picture shows itself, anything else the sign of its kind. Each is made once, for a picture that loads again would blink. */
export class FilePictures {
  readonly #marks = new Map<ChosenFile, HTMLElement>()
  readonly #addresses: string[] = []

  constructor(private readonly plugin: Served) {}

  of(file: ChosenFile): HTMLElement {
    const made = this.#marks.get(file) ?? this.#make(file)
    this.#marks.set(file, made)
    return made
  }

  #make({ name, content, libraryId }: ChosenFile): HTMLElement {
    const mark = Object.assign(document.createElement('span'), { className: 'mark square previewImg' })
    const type = contentTypeOf(this.plugin.edition, getFileExtension(name))
    const own = content && type === 'IMAGE' ? URL.createObjectURL(content) : ''
    if (own) this.#addresses.push(own)
    const address = libraryId && type === 'IMAGE' ? documentAddress(this.plugin, libraryId, 'png') : own
    showPicture(mark, typeIcon(type), address, 'cropOptionImage')
    return mark
  }

  forget(): void {
    for (const address of this.#addresses) URL.revokeObjectURL(address)
  }
}
