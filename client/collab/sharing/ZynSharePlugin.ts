import { type JsonObject, objectsIn } from '../../../kit/texts/jsonValues.ts'
import { readArray } from '../../../kit/texts/readObject.ts'
import type { Entity } from '../../../wire/social/people.ts'
import type { Edition } from '../documents/Edition.ts'
import type { Metadata } from '../documents/metadataKeys.ts'
import { textOf } from '../documents/readMetadata.ts'
import { SingleForm } from '../documents/ZynPlugin.ts'
import { ShareForm } from './ShareForm.ts'

/** What is shared, and from where. */
export interface Shared {
  post: string
  message: string
  documents: readonly { id: string; name: string }[]
  description: string
  documentType: string
  attachments: string
  /** The group or person that shares, who can't be given it. */
  owner: string
  /** "MySpace" lets people be picked, too. */
  menu: string
  server: string
}

/** A list, or its text. Other things are none. */
const readContents = (value: unknown): readonly JsonObject[] => objectsIn(typeof value === 'string' ? readArray(value) : value)

/** Gives a post with its documents to groups, and from one's own space to people, too. */
export class ZynSharePlugin extends SingleForm {
  shared: Shared = {
    post: '',
    message: '',
    documents: [],
    description: '',
    documentType: '',
    attachments: '',
    owner: '',
    menu: '',
    server: '',
  }

  constructor(readonly edition: Edition) {
    super()
  }

  init(metadata: Metadata): void {
    const { POST_ID, POST_DESCR, CONTENTS, REFERENCE_DESCR, ATTACHMENTS, GROUP_ID, MY_SPACE, HOST_URL } = metadata
    const contents = readContents(CONTENTS)
    this.shared = {
      post: textOf(POST_ID),
      message: textOf(POST_DESCR),
      description: textOf(REFERENCE_DESCR),
      attachments: textOf(ATTACHMENTS),
      owner: textOf(GROUP_ID),
      menu: textOf(MY_SPACE),
      server: textOf(HOST_URL).replace(/\/+$/, ''),
      documents: contents.map(({ ID, NAME }) => ({ id: textOf(ID), name: textOf(NAME) })),
      documentType: textOf(contents[0]?.docTypeAttach),
    }
  }

  get isFromSpace(): boolean {
    return this.shared.menu.toLowerCase() === 'myspace'
  }

  isOwner = ({ id }: Entity): boolean => id.toLowerCase() === this.shared.owner.toLowerCase()

  getAddUI = (): HTMLElement => new ShareForm(this).element
}
