import { html } from 'lit'
import { type Content, WallToWallPanel } from '../core/WallToWallPanel.ts'
import { text } from './texts.ts'
import { drawTile, type Tile } from './tile.ts'

export interface Choice extends Tile {
  /** `from` is the page of the choice. Ends when the next page stands, or when there will be none. */
  choose(from: WallToWallPanel): Promise<unknown>
}

/** One of several: an application, or a site. */
export class ChoicePage extends WallToWallPanel {
  private chosen?: Choice
  /** Where the user typed who he is. */
  private readonly start: WallToWallPanel

  constructor(
    title: string,
    from: WallToWallPanel,
    private readonly choices: Choice[],
  ) {
    super(title, from)
    this.start = from instanceof ChoicePage ? from.start : from
    if (this.start === from) this.setHeaderAt('', 2) // "Cancel" leads there
    this.setFooter(html`<div class="three-columns">
      <button class="button" @click=${() => this.start.enter()}>${text.cancel}</button><span></span><span></span>
    </div>`)
  }

  protected draw(): Content {
    return html`<div class="tiles">
      ${this.choices.map((choice) => drawTile(choice, choice === this.chosen, () => this.choose(choice)))}
    </div>`
  }

  /** A second tap changes nothing while the first is being followed. */
  private async choose(choice: Choice): Promise<void> {
    if (this.chosen) return
    this.chosen = choice
    this.refresh()
    await choice.choose(this)
    delete this.chosen
    this.refresh()
  }
}
