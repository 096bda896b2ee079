import type { TemplateResult } from 'lit'

export interface Manner {
  isLocked: boolean
  /** A page places the drawing itself: its changes call functions of the page, which its attributes name. */
  isOnPage?: boolean
}

/** A format whose value is drawn as several inputs, each with an id of its own. */
export interface ManyInputs {
  /** Nothing when the value can't be read. */
  draw(value: string, manner: Manner): TemplateResult | undefined
  /** The value after one of the inputs was changed; nothing when there is no such input. */
  change(value: string, inputId: string, entered: string): string | undefined
}
