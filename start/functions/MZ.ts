import { batteryLevel } from '../../bridges/phone/battery.ts'
import { hasPhone } from '../../bridges/phone/bridge.ts'
import { device, readDevice } from '../../bridges/phone/device.ts'
import { setThemeColors } from '../../client/core/frame/styles.ts'
import { deviceName, setPlatFormInformation } from '../../client/core/platform.ts'
import { openScreen } from '../../client/core/screens.ts'
import { session } from '../../client/core/session.ts'
import { logged } from '../../kit/log.ts'
import { language } from '../../kit/texts/language.ts'
import { onPage } from '../../kit/window.ts'
import { removeCSSFile } from './styleAndScriptInjector.ts'

const openLogin = (): Promise<void> => openScreen('login', { hosted: session.hostedMode })

/** Puts on the look of this device and opens the first screen. */
export async function openMZModule(openFirst = openLogin): Promise<void> {
  if (hasPhone()) await logged('MZ', 'initialize', () => readDevice(readPlatform))
  initialize()
  await openFirst()
  // The waiting text, the frame around it and their look: until now there was nothing else to see.
  for (const id of ['loading', 'mainContain']) document.getElementById(id)?.remove()
  removeCSSFile()
  void onPage<() => Promise<void>>('loadHostScript')?.()
}

function readPlatform(): void {
  // By then the user has chosen between phone and tablet himself.
  if (session.user.userID) return
  const name = deviceName()
  // Makers have names of their own for a model. Whether it is a phone or a tablet, the web view knows, or the name begins with it.
  const [model = device.model] = /^(iPhone|iPad)/.exec(device.model) ?? []
  setPlatFormInformation(device.platform, name === 'Other' ? model : name, device.version)
}

function initialize(): void {
  document.documentElement.lang = language
  readPlatform()
  setThemeColors(deviceName())
  void batteryLevel().then((level) => {
    session.device.batteryStatus = level
  })
}
