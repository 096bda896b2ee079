/*
 * Fills the table of entries before it offers the host classes and functions to the page, so that
 * names can be found once pages ask.
 */
import { offer } from '../kit/window.ts'
import { uploadStatus } from './content/pageFunctions.ts'
import { contents } from './contents.ts'
import { dashboardFunctions } from './dashboards/pageFunctions.ts'
import { addEntries } from './host/mounting/entries.ts'
import { HostDashboard } from './host/mounting/HostDashboard.ts'
import { HostPlugin } from './host/mounting/HostPlugin.ts'

addEntries(contents)
offer({ HostPlugin, HostDashboard, ...dashboardFunctions, uploadStatus }, { scriptsOnly: true })
