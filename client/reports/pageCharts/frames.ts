import { logged } from '../../../kit/log.ts'
import { serverPage } from '../../core/requests/address.ts'
import { session } from '../../core/session.ts'

/** Pages name the elements by their ids, and learn of a wrong one by an error. */
export function elementOf(id: string): HTMLElement {
  const element = document.getElementById(id)
  if (!element) throw new Error(`There is no element "${id}".`)
  return element
}

function make(id: string, className = '', tag: 'div' | 'hr' = 'div'): HTMLElement {
  return Object.assign(document.createElement(tag), { id, className })
}

interface FrameManner {
  /** The class of the frame; left out, that of the place. */
  css?: string
  /** What lies behind a point of another chart has a line above it. */
  isParent: boolean
  isTable?: boolean
}

/** The containers of a dashboard's component: around everything, its body, and in it the head. */
export function chartFrame(
  id: string,
  { css, isParent, isTable }: FrameManner,
): { outer: HTMLElement; body: HTMLElement; head: HTMLElement } {
  const outer = make(`${id}DivOuter`)
  const frame = make(`${id}Div`, css || (isParent ? 'outerChartContainer' : 'outerChartContainerDrillDown'))
  const body = make(id, id)
  const head = make(`${id}head`, isTable ? 'chartContainerGridHead' : 'chartContainerHead')
  outer.append(...(isParent ? [] : [make(`${id}Divhr`, 'line', 'hr')]), frame)
  frame.append(body)
  body.append(head)
  return { outer, body, head }
}

/** What lives in an element of the page, and ends with it. */
const living = new Map<HTMLElement, AbortController>()

/** For what is put into an element now: what was there before ends. */
export function lifeIn(element: HTMLElement): AbortSignal {
  living.get(element)?.abort()
  const life = new AbortController()
  living.set(element, life)
  return life.signal
}

function remove(element: Element | null): void {
  for (const [place, life] of living) {
    // What the page has taken out by itself ends here, too.
    if (place.isConnected && !element?.contains(place)) continue
    life.abort()
    living.delete(place)
  }
  element?.remove()
}

export function drillDownFrame(address: string, height: string | number): HTMLIFrameElement {
  const frame = document.createElement('iframe')
  const attributes = {
    id: 'frame1',
    src: address,
    width: '99%',
    height: String(height),
    title: 'Details',
    scrolling: 'no',
    frameborder: '0',
  }
  for (const [name, value] of Object.entries(attributes)) frame.setAttribute(name, value)
  return frame
}

/** The page that shows what lies behind a figure. `more` are further parameters as their caller has built them. */
export function drillDownAddress(metadataName: string, cellValue: string, more: string): string {
  const value = encodeURIComponent(cellValue.trim())
  const query = `?metadataname=${encodeURIComponent(metadataName)}${more}&CELL_VAL=${value}&FLAG=N`
  return (serverPage(session.page.drillDownPagePath) ?? '') + query
}

export const frameFunctions = {
  outerDiv(id: string, component: string, type: string, css: string, parentId: string, isParent: boolean): void {
    const parent = elementOf(parentId)
    const { outer } = chartFrame(id, { css, isParent, isTable: type === 'T' })
    parent.append(outer)
    if (component !== 'NA') frameFunctions.loadQVPluginIfExist(id, component)
  },

  /** A component of the host, in an element of the page. */
  loadQVPluginIfExist(id: string, component: string): void {
    const life = lifeIn(elementOf(id))
    void logged('charts', 'loadQVPluginIfExist', async () => {
      const { HostComponentLoader } = await import('../../core/hosted/HostComponentLoader.ts')
      await new HostComponentLoader(component, id).load(life)
    })
  },

  innerDiv(id: string, parentId: string): void {
    const inside = make(`chart${id}`)
    inside.append(make(`chartContainer${id}`))
    elementOf(parentId).append(inside)
  },

  clearDivOnCloseButton(id: string): void {
    remove(elementOf(id))
    remove(document.getElementById(`${id}hr`))
  },

  clearDiv: (id: string): void => remove(elementOf(`${id}Div`)),

  focusOnDivJSNI: (id: string): void => elementOf(id).scrollIntoView(),

  createFrameContainer(): void {
    const around = make('frameContainerDiv')
    around.append(make('frameContainer'))
    elementOf('chartContainer').append(around)
  },

  linkFunction(
    metadataName: string,
    cellValue: string,
    properties: string,
    _url: string,
    parameters: string,
    _point: string,
    _status: string,
    height: string | number,
  ): void {
    frameFunctions.createFrameContainer()
    const address = drillDownAddress(metadataName, cellValue, `${properties}&${parameters}`)
    elementOf('frameContainer').replaceChildren(drillDownFrame(address, height))
  },
}
