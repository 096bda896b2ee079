import { html } from 'lit'
import type { ZynTouchEntry } from '../../core/frame/gestures/ZynTouchEntry.ts'
import type { Content, WallToWallPanel } from '../../core/frame/WallToWallPanel.ts'
import { ZynColumnLayout } from '../../core/frame/ZynColumnLayout.ts'
import { text } from '../texts.ts'
import { WayInPage } from '../WayInPage.ts'
import { addPanel, type Tile } from './addPanel.ts'

export interface Choice extends Tile {
  /** `from` is the page of the choice. Ends when the next page stands, or when there will be none. */
  choose(from: WallToWallPanel): Promise<unknown>
}

/** One of several: an application, or a site. */
export class ChoicePage extends WayInPage {
  private readonly tiles: ZynTouchEntry[]
  private isChosen = false
  /** Where the user typed who he is. */
  private readonly start: WallToWallPanel

  constructor(title: string, from: WallToWallPanel, choices: Choice[]) {
    super(title, from)
    this.start = from instanceof ChoicePage ? from.start : from
    if (this.start === from) this.setHeaderAt('', 2) // "Cancel" leads there
    this.setFooter(
      ZynColumnLayout.getLayout('three', { 2: html`<button class="button" @click=${() => this.start.enter()}>${text.cancel}</button>` }),
    )
    this.tiles = choices.map((choice) => {
      const tile = addPanel(choice, () => this.choose(choice, tile.element))
      return tile
    })
  }

  protected draw(): Content {
    return html`<div class="tiles">${this.tiles.map(({ element }) => element)}</div>`
  }

  /** A second tap changes nothing while the first is being followed. */
  private async choose(choice: Choice, tile: HTMLElement): Promise<void> {
    if (this.isChosen) return
    this.isChosen = true
    tile.ariaBusy = 'true'
    await choice.choose(this)
    tile.ariaBusy = null
    this.isChosen = false
  }
}
