/*
 * Draws one menu row with a Bluetooth switch and, below it, the paired devices. A change of the
 * switch goes to the phone first; its answer is kept as raw text and read anew at each drawing.
 * The setting is stored as "Yes" or "No", so the switch is right at the next start, while the list
 * waits for the next answer of the phone.
 */
import { html, nothing, render } from 'lit'
import { live } from 'lit/directives/live.js'
import bluetooth from 'lucide-static/icons/bluetooth.svg?raw'
import smartphone from 'lucide-static/icons/smartphone.svg?raw'
import tablet from 'lucide-static/icons/tablet.svg?raw'
import { updateToggleValue } from '../../../bridges/phone/checkAdvertise.ts'
import { icon } from '../../../kit/icon.ts'
import { errorText } from '../../../kit/log.ts'
import { fillIn } from '../../../kit/texts/fillIn.ts'
import { ZynAlert } from '../../core/frame/popups/ZynAlert.ts'
import { ZynStorage } from '../../core/storage/ZynStorage.ts'
import { type PairedDevice, readPairedDevices } from './pairedDevices.ts'
import { text } from './texts.ts'

const setting = 'bluetoothDevice'

/** Switches whether other devices find this one by Bluetooth, and lists those that it is paired with. */
export class BluetoothRow {
  readonly element = document.createElement('div')
  private isOn = false
  private isWaiting = false
  /** What the phone said last; it says something only when it is asked to switch. */
  private devices?: string

  constructor() {
    this.draw()
    // The row stands there switched off until storage has answered. A missing value counts as off,
    // like every other than "Yes".
    void ZynStorage.getItem(setting).then((value) => {
      this.isOn = value === 'Yes'
      this.draw()
    })
  }

  /** The switch follows the phone: it moves when that has done it. */
  private readonly toggle = async (): Promise<void> => {
    // The browser has already moved the checkbox by itself. Drawing first puts it back to `isOn`,
    // also for a tap that comes while the phone is still busy.
    this.draw()
    if (this.isWaiting) return
    this.isWaiting = true
    const value = this.isOn ? 'No' : 'Yes'
    try {
      this.devices = await updateToggleValue(value)
      // Reached when the phone has not refused: with `isOn` false, "Yes" was sent, and now it
      // turns true.
      this.isOn = !this.isOn
      await ZynStorage.setItem(setting, value)
    } catch (error) {
      void ZynAlert.showAlert(fillIn(text.bluetoothFailed, errorText(error)))
    }
    this.isWaiting = false
    this.draw()
  }

  private draw(): void {
    // `live` compares with the checkbox as it stands, not with the value drawn last; without it
    // the unchanged `isOn` would not undo a tap.
    const { isOn, devices } = this
    render(
      html`<label class="row short bleoutertglHzPnl">
          ${icon(bluetooth)}<span class="togglePnlName">${text.bluetooth}</span>
          <input type="checkbox" role="switch" .checked=${live(isOn)} @change=${this.toggle} /><span class="slider bletglHzPnl"></span>
        </label>
        ${isOn && devices !== undefined ? drawDevices(readPairedDevices(devices)) : nothing}`,
      this.element,
    )
  }
}

/**
 * `undefined` instead of a list leads to the row that says no devices were found.
 */
const drawDevices = (devices: PairedDevice[] | undefined) =>
  devices?.map(
    ({ deviceName, status, deviceType }) => html`<div class="row short">
      <span class="mark bleDevicecircle">${icon(deviceType.toLowerCase() === 'tab' ? tablet : smartphone)}</span>
      <span class="bleDeviceNameLblCss">${deviceName}</span>
      <em class="bleDeviceStatusLblCss ${status.toLowerCase() === 'connected' ? 'good' : ''}">${status}</em>
    </div>`,
  ) ?? html`<div class="row short bleNoDeviceFoundCss">${text.noDevicesFound}</div>`
