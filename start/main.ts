import './contents.ts'
import './offlineWork.ts'
import './entrances/signedInUser.ts'
import { hasPhone } from '../bridges/phone/bridge.ts'
import { askBeforeUnload } from '../client/core/askBeforeUnload.ts'
import { pressSlippedButtons } from '../client/core/frame/gestures/slippedButtons.ts'
import { openLinksOver } from '../client/core/frame/linksOver.ts'
import { mendPageAfterTyping } from '../client/core/frame/textBoxes.ts'
import { watchForNewBuild } from '../client/core/newBuild.ts'
import { showDebugLines } from '../kit/log.ts'
import { keyValueStore } from '../kit/stores/keyValueStore.ts'
import { offerPageFunctions } from './functions/pageFunctions.ts'
import { injectCSSFile } from './functions/styleAndScriptInjector.ts'
import { onModuleLoad } from './functions/ZynRIA.ts'

// On a phone in the field: localStorage.debugFlag = 1, and load the page again.
showDebugLines(keyValueStore.get('debugFlag') === '1')
mendPageAfterTyping()
openLinksOver()
pressSlippedButtons()
watchForNewBuild()
// Nobody can load an app anew.
if (!hasPhone()) askBeforeUnload()
injectCSSFile()
offerPageFunctions()
onModuleLoad()
