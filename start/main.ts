import '../kit/theme.css'
import '../kit/parts.css'
import './contents.ts'
import { hasPhone, whenDeviceReady } from '../bridges/phone/bridge.ts'
import { device, readDevice } from '../bridges/phone/device.ts'
import { deviceName, setPlatFormInformation } from '../client/core/platform.ts'
import { openScreen } from '../client/core/screens.ts'
import { session } from '../client/core/session.ts'
import { readSettings } from '../client/core/settings.ts'
import { setThemeColors } from '../client/core/styles.ts'
import { ZynStorage } from '../client/core/ZynStorage.ts'
import { logged } from '../kit/log.ts'

ZynStorage.start()
session.page = readSettings()
session.hostedMode = session.page.hostedMode
session.application.conApplNm = session.page.application
whenDeviceReady(() => logged('MZ', 'openMZModule', start))

async function start(): Promise<void> {
  if (hasPhone()) await logged('MZ', 'initialize', readDevice)
  logged('MZ', 'initialize', () => {
    const name = deviceName()
    setPlatFormInformation(device.platform, name === 'Other' ? device.model : name, device.version)
    setThemeColors(name)
  })
  document.getElementById('loading')?.replaceChildren()
  await openScreen('login', { hosted: session.hostedMode })
}
