import { hear, tell } from '../../client/core/news.ts'
import { session } from '../../client/core/session.ts'
import { logged } from '../../kit/log.ts'
import { shared } from '../../kit/shared.ts'
import { offer, onPage } from '../../kit/window.ts'
import { within } from '../../kit/within.ts'
import { includeScriptFile } from './styleAndScriptInjector.ts'

const program = 'hostplugin/main.js'
/** Then whoever waits for it goes on without. */
const patience = 10_000
let offered: Promise<void> | undefined
let added: Promise<void> | undefined

/** Brings the component host onto the page, once. It comes after the first screen, for nobody needs it to sign in. */
export async function loadHostScript(): Promise<void> {
  offered ??= logged('loadHostScript', 'offerPlacing', offerPlacing)
  await offered
  // A page may have brought a component host of its own.
  if (!onPage('HostPlugin.loadPlugin')) added ??= addScript()
  // Pages that show one thing at once know their user from the start, and a notification leads to a component before he is told to be in.
  await Promise.all([added, session.user.userID && serve()])
}

async function offerPlacing(): Promise<void> {
  const { keepShadowRoots, placing } = await import('../../bridges/pages/placing.ts')
  keepShadowRoots()
  offer(placing, { scriptsOnly: true })
  placing.setQVHostURL()
  hear('signed in', () => void serve(), new AbortController().signal)
}

async function serve(): Promise<void> {
  // Each connection has a server of its own.
  onPage('setQVHostURL')?.()
  await logged('loadHostScript', 'offerServices', () => within(patience, offerServices()))
}

let isServed = false
/** At the next sign-in again, where there was no network to load them. */
const offerServices = shared(async () => {
  if (isServed) return
  const { componentServices } = await import('../../bridges/pages/componentServices.ts')
  isServed = true
  offer(componentServices, { scriptsOnly: true })
  // Pages in frames load it, too.
  includeScriptFile('js/zynPluginWrapper.js')
})

/** Ends when it has run, or can't be had. Where there was no network, whoever needs it next tries again. */
const addScript = (): Promise<void> =>
  new Promise((done) => {
    const script = Object.assign(document.createElement('script'), { type: 'module', src: program })
    script.onload = () => {
      done()
      tell('component host loaded', {})
    }
    script.onerror = () => {
      added = undefined
      done()
    }
    setTimeout(done, patience)
    document.head.append(script)
  })
