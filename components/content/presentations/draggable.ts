/*
 * Ties one `DragList` to the element that the directive stands on: made at the first update, kept
 * over later renders, ended on disconnecting.
 */
import { AsyncDirective, directive } from 'lit/async-directive.js'
import type { ElementPart } from 'lit/directive.js'
import { DragList } from './DragList.ts'

/** Has the rows of an element put in order: `<div ${draggable((from, to) => …)}>`. */
export const draggable = directive(
  class extends AsyncDirective {
    #list?: DragList
    #move: (from: number, to: number) => void = () => {}

    render(_: (from: number, to: number) => void): void {}

    override update({ element }: ElementPart, [move]: [(from: number, to: number) => void]): void {
      this.#move = move
      // Calls through `#move`, so that the list made once still reaches the callback of the latest
      // render.
      this.#list ??= new DragList(element as HTMLElement, (from, to) => this.#move(from, to))
    }

    protected override disconnected(): void {
      this.#list?.end()
      this.#list = undefined
    }
  },
)
