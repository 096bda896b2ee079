import '../kit/theme.css'
import '../kit/parts.css'
import './page.css'
import './contents.ts'
import { mendPageAfterTyping } from '../client/core/textBoxes.ts'
import { offerPageFunctions } from './pageFunctions.ts'
import { injectCSSFile } from './styleAndScriptInjector.ts'
import { onModuleLoad } from './ZynRIA.ts'

mendPageAfterTyping()
injectCSSFile()
offerPageFunctions()
onModuleLoad()
