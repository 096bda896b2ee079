import { shared } from '../../../kit/shared.ts'
import type { FormMetadata } from '../../../wire/details/formMetadata.ts'
import { type Columns, columnsOf } from '../../fields/describeFields.ts'
import { inWords } from '../../fields/wordsFor.ts'
import { downloadFormMetadata } from '../../objects/details/formMetadata.ts'
import { awaitOptions, comingOptions } from '../../objects/details/listOptions.ts'
import type { ObjDetails } from '../../objects/details/ObjDetails.ts'

type Data = Readonly<Record<string, string>>

const none: Columns = new Map()

/** How the rows of an object's list are described. While nobody knows it, they show what is stored. */
export class RowLayout {
  #layout?: FormMetadata

  constructor(
    private readonly details: ObjDetails,
    private readonly until: AbortSignal,
  ) {}

  get columns(): Columns {
    return this.#layout ? columnsOf(this.#layout, this.details, Number(this.#form)) : none
  }

  /** A row as its title says it. */
  inWords = (data: Data): Data => inWords(data, this.details.getFormDetails(this.#form)?.dispMetadata ?? '', this.columns)

  /** For what its user fills in. */
  async load(): Promise<void> {
    await this.#fetch()
    if (this.#layout) await awaitOptions(this.#layout)
  }

  /** Calls `draw` as soon as there are words, and again once those have come that lie in files of their own. */
  async follow(draw: () => void): Promise<void> {
    await this.#fetch()
    if (!this.#layout) return
    draw()
    const more = comingOptions(this.#layout)
    if (more) await more.then(draw)
  }

  get #form(): string {
    return this.details.object.feedForm || '1'
  }

  readonly #fetch = shared(async (): Promise<void> => {
    if (this.#layout) return
    const answer = await downloadFormMetadata(this.details, this.#form, 'transaction', { busy: false, signal: this.until })
    if (answer.kind === 'reply') this.#layout = answer.reply
  })
}
