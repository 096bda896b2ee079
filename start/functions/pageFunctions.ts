import { getAppName, getVersionNumber } from '../../bridges/phone/appVersion.ts'
import { exitApp } from '../../bridges/phone/exitApp.ts'
import { connectionText } from '../../bridges/phone/network.ts'
import { clearWebViewCache } from '../../bridges/phone/webViewCache.ts'
import { checkContents } from '../../client/session/credentials/passwordRules.ts'
import { errorText } from '../../kit/log.ts'
import { sha256Digest } from '../../kit/texts/digest.ts'
import { offer, onPage } from '../../kit/window.ts'
import { setViewportHeight, setViewportHeightForAndroid } from '../viewport.ts'
import { isPassVaild } from './isPassVaild.ts'
import { pictureFunctions } from './pictureFunctions.ts'
import * as injector from './styleAndScriptInjector.ts'

type Callback = (answer: unknown) => void

/** For page scripts, which have no other way to wait for the phone. */
const tell = (answer: Promise<unknown>, callback?: Callback): void => {
  answer.then(
    (given) => typeof callback === 'function' && callback(given),
    (error) => console.error(errorText(error)),
  )
}

function resizeIframe(frame: HTMLIFrameElement): void {
  const body = frame.contentDocument?.body
  if (!body) return
  frame.style.height = `${body.scrollHeight}px`
  frame.style.width = `${body.scrollWidth}px`
}

/** Once the keyboard is open: brings a field above it. */
function scrollToViewInput(input: HTMLElement): void {
  setTimeout(() => {
    input.scrollIntoView({ block: 'nearest' })
    const page = document.scrollingElement ?? document.body
    if (input.getBoundingClientRect().bottom > page.clientHeight - 50) page.scrollTop += 50
  }, 500)
}

/** Marks the tapped row of a feed and hands its record to the page that shows the feed. */
function getRowWisePkValue(key: string): void {
  try {
    onPage<Callback>('getRowWiseValue')?.(key)
    const row = document.getElementById(key)
    if (!row) throw new Error(`There is no row "${key}".`)
    onPage<Callback>('getRowFeedData')?.(row.getAttribute('feeddatajson'))
    document.querySelector('.selected-feed1')?.classList.remove('selected-feed1')
    row.classList.add('selected-feed1')
  } catch (error) {
    console.error(`Exception in getRowWisePkValue[${error}]`)
  }
}

/** A code that came by message: fills it in and confirms it. */
function loadOTP(code?: string): void {
  const box = document.getElementById('otpTxtBox')
  // The prompt to update the app has a button of the same id, but no box.
  if (!(box instanceof HTMLInputElement)) return
  if (code) box.value = code
  box.dispatchEvent(new Event('input', { bubbles: true }))
  // The page behind a dialog may have a button of that id, too.
  if (box.value) (box.form ?? document).querySelector<HTMLElement>('#verifyOTP')?.click()
}

/** What page scripts, the server's markup and the native side may call on every start page. */
export function offerPageFunctions(): void {
  offer({
    getRowWisePkValue,
    ...pictureFunctions,
    resizeIframe,
    scrollToViewInput,
    inAppBrow: async (url: string, toolbarFlag?: string) => (await import('./inAppBrowser.ts')).inAppBrow(url, toolbarFlag),
  })
  offer(
    {
      ...injector,
      loadOTP,
      isPassVaild,
      checkContents,
      sha256_digest: (text: unknown) => sha256Digest(String(text)),
      trim: (text: string) => text.trim(),
      ltrim: (text: string) => text.trimStart(),
      rtrim: (text: string) => text.trimEnd(),
      setViewportHeight,
      setViewportHeightForAndroid,
      backpressevent: () => document.addEventListener('backbutton', () => onPage('exitApp')?.()),
      exitFromApp: (button: number) => button === 2 && exitApp(),
      consoleLog: (value: unknown) => console.log(value),
      checkConnection: connectionText,
      checkApkVersion: (callback?: Callback) => tell(getVersionNumber(), callback),
      getAppName: (callback?: Callback) => tell(getAppName(), callback),
      deleteAndroidCache: (callback?: Callback) =>
        tell(
          clearWebViewCache().catch((status) => status),
          callback,
        ),
      filterJSON: async (rows: string, filter: string, callback: (kept: string) => void) =>
        callback((await import('./filterJSON.ts')).filterJSON(rows, filter)),
      getUserDetails: async () => (await import('./testHooks.ts')).getUserDetails(),
      Permissions: async () => (await import('./permissions.ts')).Permissions(),
      secure: async () => (await import('./testHooks.ts')).secure(),
    },
    { scriptsOnly: true },
  )
}
