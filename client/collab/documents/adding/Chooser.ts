import type { TemplateResult } from 'lit'
import type { Found } from './ChosenFile.ts'

/** A screen of its own from which documents come: the library, or a sheet to write on. */
export interface Chooser {
  /** Of the element that shows it. */
  readonly styles: string
  /** Once it is seen. */
  load(): Promise<void>
  draw(): TemplateResult
  /** Goes back within the screen; false where it is at its beginning. */
  stepBack?(): boolean
  /** Asked when its user goes back; nothing where that loses nothing. */
  readonly loss?: string
}

export interface ChooserManner {
  redraw(): void
  chosen(found: readonly Found[]): void
  back(): void
  until: AbortSignal
}
