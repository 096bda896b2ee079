import { showPicture } from '../../../../kit/showPicture.ts'
import { getFileExtension } from '../../../core/fileTypes.ts'
import { contentTypeOf, type KnownTypes } from '../contentTypes.ts'
import { typeIcon } from '../typeIcon.ts'
import type { ChosenFile } from './ChosenFile.ts'

/** The marks of chosen files: a picture shows itself, anything else the sign of its kind. Each is made once, for a picture that loads again would blink. */
export class FilePictures {
  readonly #marks = new Map<ChosenFile, HTMLElement>()
  readonly #addresses: string[] = []

  constructor(private readonly known: KnownTypes) {}

  of(file: ChosenFile): HTMLElement {
    const made = this.#marks.get(file) ?? this.#make(file)
    this.#marks.set(file, made)
    return made
  }

  #make({ name, content }: ChosenFile): HTMLElement {
    const mark = Object.assign(document.createElement('span'), { className: 'mark square previewImg' })
    const type = contentTypeOf(this.known, getFileExtension(name))
    const address = content && type === 'IMAGE' ? URL.createObjectURL(content) : ''
    if (address) this.#addresses.push(address)
    showPicture(mark, typeIcon(type), address, 'cropOptionImage')
    return mark
  }

  forget(): void {
    for (const address of this.#addresses) URL.revokeObjectURL(address)
  }
}
