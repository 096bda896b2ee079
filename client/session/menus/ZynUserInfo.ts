/*
 * Builds a sheet with the details of the signed-in user and the actions that concern him, and
 * opens it as a popup. The stored PIN is read before drawing, while entries for hosted components
 * may join later. Each entry closes the sheet before it runs. What it opens is mostly tied to the
 * signal of the page, not to the sheet, and so outlives it.
 */
import { html, nothing, render, type TemplateResult } from 'lit'
import { until as later } from 'lit/directives/until.js'
import imageUp from 'lucide-static/icons/image-up.svg?raw'
import key from 'lucide-static/icons/key-round.svg?raw'
import lock from 'lucide-static/icons/lock.svg?raw'
import logOut from 'lucide-static/icons/log-out.svg?raw'
import mapPin from 'lucide-static/icons/map-pin.svg?raw'
import sparkles from 'lucide-static/icons/sparkles.svg?raw'
import { hasPhone } from '../../../bridges/phone/bridge.ts'
import { icon } from '../../../kit/icon.ts'
import { placeAt } from '../../../kit/popups/placeAt.ts'
import { openPopup } from '../../../kit/popups/popup.ts'
import { shared } from '../../../kit/shared.ts'
import type { WallToWallPanel } from '../../core/frame/WallToWallPanel.ts'
import { hasComponent, hostLoaded } from '../../core/hosted/componentHost.ts'
import type { Screens } from '../../core/screens.ts'
import { session } from '../../core/session.ts'
import { userImage } from '../../device/files/userImage.ts'
import { PinPopup } from '../credentials/PinPopup.ts'
import { storedPin } from '../credentials/pin.ts'
import { signIn } from '../signIn.ts'
import { signOut } from '../signOut.ts'
import { BluetoothRow } from './BluetoothRow.ts'
import { text } from './texts.ts'
import { addChangePasswordUI, showAssistant, showMyPlaces } from './userComponents.ts'

/** A hosted page comes from the server that it talks to. */
const presentServer = (): string => session.server.hostUrl.replace(/^\w+:\/\//, '') || location.host

/** What the server has said of him, by the ids that page scripts know. */
function drawDetails(): TemplateResult {
  // Pairs of title and value under an id; those without a value are left out together with their
  // title.
  const { designation, division, headQuarter, dateOfJoin } = session.user
  const details = [
    ['Designation', text.designation, designation],
    ['Division', text.division, division],
    ['HeadQuater', text.headQuarter, headQuarter],
    ['DOJ', text.dateOfJoin, dateOfJoin],
    ['CONNECTION_TO', text.connectedTo, presentServer()],
  ].filter(([, , value]) => value)
  // The names become part of the ids, as in "Logout_EMP_HeadQuater". That spelling has to stay, or
  // scripts that look for the id find nothing.
  return html`<div class="row short details">
    ${details.map(([name, title, value]) => html`<span><small>${title}</small><span id="Logout_EMP_${name}">${value}</span></span>`)}
  </div>`
}

/** Who is signed in and where, and what concerns only him. A double tap opens it once. */
export const ZynUserInfo = shared(async (until: AbortSignal, button?: Element): Promise<void> => {
  const { empName, userName, userID } = session.user
  const box = Object.assign(document.createElement('div'), { className: 'sheet userInfo', role: 'dialog', ariaLabel: text.userInfo })
  // Without a button the empty string removes the property, and the style sheet decides where the
  // sheet stands.
  box.style.setProperty('--at-button', button ? placeAt(button) : '')
  // Awaited before anything is drawn, because it decides whether the entry offers to change a PIN
  // or to generate one.
  const pin = await storedPin(signIn.userId, signIn.serverUrl)
  // `close` is declared further down. That works because this inner function first runs at a
  // click, when the popup is open and `close` has its value.
  const choose = (run: () => unknown) => (): void => {
    close() // first: what the entry opens has the user
    run()
  }
  const entry = (drawing: string, title: string, run: () => unknown, style = '') =>
    html`<button class="row short ${style}" @click=${choose(run)}>${icon(drawing)}<span>${title}</span></button>`
  // A function and not a list, because it is called twice: at once for what the host already has,
  // and again when the host has loaded. Each call asks anew which components there are.
  const components = () => [
    hasComponent('place-time-entity') ? entry(mapPin, text.myPlaces, () => showMyPlaces(until)) : nothing,
    hasComponent('vek-assistant') ? entry(sparkles, text.assistant, () => showAssistant(until)) : nothing,
    hasComponent('change-password') ? entry(lock, text.changePassword, () => addChangePasswordUI(until)) : nothing,
  ]
  // The Bluetooth row needs a phone and is left out in hosted mode. The code for changing the
  // picture is loaded at the first click on its entry. `later` shows its second value until the
  // promise in the first has been fulfilled.
  render(
    html`<div class="topOuterPnl">
        <span class="topIconPnl">${userImage()}</span>
        <strong id="Logout_EMP_UserName">${empName || userName || userID}</strong>
        <small>${userID}</small>
      </div>
      ${drawDetails()}
      ${hasPhone() && !session.hostedMode ? new BluetoothRow().element : nothing}
      ${entry(imageUp, text.profileImage, async () => (await import('./changePicture.ts')).changePicture(until))}
      ${later(hostLoaded().then(components), components())}
      ${session.page.userConnections ? entry(key, pin ? text.changePin : text.generatePin, () => new PinPopup(pin).show(until)) : nothing}
      ${entry(logOut, text.logout, signOut, 'bad')}`,
    box,
  )
  // The call is done as soon as the sheet is open; it does not wait for it to close. When `until`
  // aborts, the popup goes too.
  const close = openPopup(box, { glass: 'bgGlass', dismiss: () => close(), outside: true, until })
})

/** It stands over the page, and goes with it. */
export async function open(from: WallToWallPanel | undefined, { button }: Screens['userInfo']): Promise<undefined> {
  // Without a page there is nothing to go with, so a signal that never aborts takes its place.
  await ZynUserInfo(from?.left ?? new AbortController().signal, button)
}
