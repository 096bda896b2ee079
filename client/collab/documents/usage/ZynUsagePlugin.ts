import type { Edition } from '../Edition.ts'
import type { Metadata } from '../metadataKeys.ts'
import { noSettings, readMetadata } from '../readMetadata.ts'
import { SingleForm } from '../ZynPlugin.ts'
import { UsageForm } from './UsageForm.ts'

/** Who has looked at a document, when, and for how long. It can only be read. */
export class ZynUsagePlugin extends SingleForm {
  settings = noSettings

  constructor(readonly edition: Edition) {
    super()
  }

  init(metadata: Metadata): void {
    this.settings = readMetadata(this.edition, metadata, this.settings)
  }

  getAddUI(): HTMLElement {
    const form = new UsageForm(this)
    void form.load()
    return form.element
  }
}
