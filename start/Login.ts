import './main.ts'
import { offer } from '../kit/window.ts'
import { loadHostScript } from './functions/loadHostScript.ts'

let calls = 0
/** Tells pages around this one how often they have called it: so they see that it hears them. */
const callJsMethod = (): number => ++calls

offer({ loadHostScript, callJsMethod }, { scriptsOnly: true })
