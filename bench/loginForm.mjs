import { median } from '../tools/median.mjs'

export const name = 'From navigation to a login form that takes input'
export const unit = 'ms'
export const limit = 250

const runs = 9

/** The median of several starts on one phone; the very first, which also starts the browser's own parts, doesn't count. */
export async function measure(newPage) {
  const page = await newPage()
  await openLoginForm(page)
  const times = []
  while (times.length < runs) times.push(await openLoginForm(page))
  return median(times)
}

/** Milliseconds until the first field can be tapped: it is there, switched on, and nothing lies over it. */
export async function openLoginForm(page) {
  await page.goto('/', { waitUntil: 'commit' })
  const time = await page.waitForFunction(() => {
    const field = [...document.querySelectorAll('input')].find((one) => one.checkVisibility())
    if (!field || field.disabled || field.readOnly) return 0
    const { left, top, width, height } = field.getBoundingClientRect()
    return document.elementFromPoint(left + width / 2, top + height / 2) === field && performance.now()
  })
  return time.jsonValue()
}
