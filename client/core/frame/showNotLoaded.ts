import { render } from 'lit'
import { text } from '../texts.ts'
import { drawFailure } from './lists/drawEmpty.ts'

/** In place of a page that didn't come, where there is none below it: its user could only stare at an empty window. */
export function showNotLoaded(again: () => void): void {
  const place = Object.assign(document.createElement('main'), { className: 'page' })
  const tryAgain = (): void => {
    place.remove()
    again()
  }
  render(drawFailure(text.notLoaded, tryAgain), place)
  document.body.append(place)
}
