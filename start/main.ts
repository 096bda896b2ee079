import '../kit/theme.css'
import '../kit/parts.css'
import './contents.ts'
import { openScreen } from '../client/core/screens.ts'
import { session } from '../client/core/session.ts'
import { readSettings } from '../client/core/settings.ts'

session.page = readSettings()
await openScreen('login', { hosted: session.page.hostedMode })
