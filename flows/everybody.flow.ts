import axe from 'axe-core'
import { expect, type Page, test } from 'playwright/test'
import { ways } from './screens/all.ts'

/** What keeps somebody from using the page as it is now. */
const findBarriers = (page: Page): Promise<string[]> =>
  page.evaluate(async () => {
    const { violations } = await Reflect.get(globalThis, 'axe').run(document)
    type Violation = { id: string; impact: string; nodes: { html: string; target: string[] }[] }
    const isHarmless = (id: string, target: string): boolean =>
      // The keys of its search box lead through a list, so the list needs no focus of its own.
      (id === 'scrollable-region-focusable' && document.querySelector(`${target}[tabindex="-1"]`) !== null) ||
      // In place of the typed number the same one is shown with its thousands apart.
      (id === 'color-contrast' && document.querySelector(`${target}:has(~ .amountShown)`) !== null)
    return (violations as Violation[])
      .filter(({ impact }) => ['serious', 'critical'].includes(impact))
      .flatMap(({ id, nodes }) =>
        nodes.filter(({ target }) => !isHarmless(id, target[0]!)).map(({ html }) => `${id}: ${html.slice(0, 200)}`),
      )
  })

/** Words that can't be read whole with letters twice as large. What is typed can be moved in its field, a press unfolds short titles and the cells of wide tables, and the list of a day has its entries whole. */
const findCutWords = (page: Page): Promise<string[]> =>
  page.evaluate(async () => {
    const { style } = document.documentElement
    style.fontSize = '200%'
    await new Promise((drawn) => setTimeout(drawn, 100)) // headers follow the size of what they say
    const hasWords = ({ childNodes }: Element): boolean =>
      [...childNodes].some((node) => node.nodeType === Node.TEXT_NODE && node.nodeValue?.trim())
    const canMove = (element: Element): boolean => getComputedStyle(element).overflowX !== 'visible'
    /** Beside the screen, where no finger gets. */
    const isAway = (element: HTMLElement): boolean => {
      if (element.getBoundingClientRect().right <= document.documentElement.clientWidth + 2) return false
      for (let around = element.parentElement; around && around !== document.body; around = around.parentElement)
        if (canMove(around)) return false
      return true
    }
    const isCut = (element: HTMLElement): boolean => {
      const { overflowX, overflowY } = getComputedStyle(element)
      const isHigher = overflowY === 'hidden' && element.scrollHeight > element.clientHeight + 2
      return (
        isHigher || (element.clientWidth > 1 && !['auto', 'scroll'].includes(overflowX) && element.scrollWidth > element.clientWidth + 2)
      )
    }
    const cut = [...document.querySelectorAll<HTMLElement>('body *:not(svg *)')].filter(
      (element) =>
        hasWords(element) &&
        element.checkVisibility() &&
        !element.closest(
          '.field, .spoken, .calendarEntry, .leaflet-container, .tranIdLabel, .oneLine, .wideTable :is(th, td:not(.amount))',
        ) &&
        (isCut(element) || isAway(element)),
    )
    const words = cut.map(({ textContent, className }) => `"${textContent.trim().slice(0, 60)}" (${className})`)
    style.fontSize = ''
    return words
  })

for (const [device, viewport] of Object.entries({ phone: { width: 390, height: 844 }, tablet: { width: 1024, height: 768 } }))
  test.describe(`on a ${device}`, () => {
    // What still moves has the colours of a moment.
    test.use({ viewport, contextOptions: { reducedMotion: 'reduce' } })
    test.slow()

    for (const [way, screens] of Object.entries(ways))
      test(`${way}: nothing bars anybody, and large letters can be read`, async ({ page }) => {
        for (const [screen, open] of Object.entries(screens)) {
          await open(page)
          await expect(page.locator('.loadingPnl, .skeleton')).toHaveCount(0)
          // Once for each document: it is long, and most screens open in the same one.
          if (!(await page.evaluate(() => 'axe' in globalThis))) await page.evaluate(axe.source)
          expect.soft(await findBarriers(page), screen).toEqual([])
          expect.soft(await findCutWords(page), screen).toEqual([])
        }
      })
  })
