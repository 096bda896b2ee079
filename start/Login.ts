import './main.ts'
import { offer } from '../kit/window.ts'
import { loadHostScript } from './loadHostScript.ts'

offer({ loadHostScript }, { scriptsOnly: true })
