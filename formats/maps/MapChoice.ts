import type { StreetMap } from '../../kit/maps/StreetMap.ts'

/** What its user chooses on a map that fills the window. */
export interface MapChoice {
  /** What stands below the map, or beside it. */
  readonly element: HTMLElement
  /** The new value of the field; undefined while he has changed nothing. */
  readonly value?: string
  /** A tap on the map, beside all pins. */
  tap?(): void
  /** The map is there. */
  show(map: StreetMap): void
  /** He is done. False when something is missing or still open, and he sees what. */
  finish(): Promise<boolean>
}

/** What a choice is told of its place. */
export interface ChoosingManner {
  /** Of the element in which the map stands. */
  mapId: string
  /** The user has changed something. */
  changed: () => void
  until: AbortSignal
}
