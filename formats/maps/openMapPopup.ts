import { html, render } from 'lit'
import type { Descriptor } from '../../client/fields/Descriptor.ts'
import { leaveRoomForKeyboard } from '../../kit/keyboard.ts'
import { openPopup } from '../../kit/popups/popup.ts'
import { capital } from '../../kit/texts/capital.ts'
import { text } from '../texts.ts'
import type { ChoosingManner, MapChoice } from './MapChoice.ts'
import { takePickedPlace } from './pickedPlace.ts'
import { placeMap, zoomButtons } from './placeMap.ts'

/** Lets the user choose on a map that fills the window. Nothing when he has left the value as it was. */
export function openMapPopup(
  { id, label }: Descriptor,
  choosing: (manner: ChoosingManner) => MapChoice,
  until: AbortSignal,
): Promise<string | undefined> {
  const closed = new AbortController()
  const { signal } = closed
  const area = Object.assign(document.createElement('div'), { id: `${id}.popupmap`, className: 'mapArea' })
  // What a script of the page says of the place counts until the user changes it himself.
  const choice = choosing({ mapId: area.id, changed: takePickedPlace, until: signal })
  const popup = Object.assign(document.createElement('section'), {
    className: 'dialog-page mapPopup popupResize',
    role: 'dialog',
    ariaLabel: label,
    // Else the box for names would have the focus, and the phone's keyboard would cover the map.
    autofocus: true,
  })
  return new Promise((resolve) => {
    const end = (value?: string): void => {
      resolve(value)
      closed.abort()
    }
    const done = async (): Promise<void> => {
      const given = takePickedPlace()
      const isComplete = given !== undefined || (await choice.finish())
      if (isComplete && !signal.aborted) end(given ?? choice.value)
    }
    render(
      html`<header class="outerHeader"><div class="three-columns">
          <span></span><strong class="popupTitle titleLabel">${capital(label)}</strong><span></span>
        </div></header>
        <div class="mapPage">${area}${choice.element}</div>
        <footer class="outerFooter"><div class="contentHeaderPopup three-columns spaced">
          <button type="button" class="cancelButton icon-cancel button" @click=${() => end()}>${text.cancel}</button>
          <button type="button" class="doneButton icon-tick tickButton button primary" @click=${done}>${text.done}</button><span></span>
        </div></footer>`,
      popup,
    )
    takePickedPlace()
    signal.addEventListener('abort', openPopup(popup, { glass: 'popupindex', dismiss: end, until }))
    until.addEventListener('abort', () => end(), { signal })
    leaveRoomForKeyboard(popup, signal)
    placeMap(area, { buttons: zoomButtons, tap: () => choice.tap?.() }, signal, (map) => choice.show(map))
  })
}
