import { html, render } from 'lit'
import { debug, logged } from '../../../kit/log.ts'
import { openPopup } from '../../../kit/popup.ts'
import { onPage } from '../../../kit/window.ts'
import type { LinkActionInfoBean } from '../../../wire/details/LinkActionInfoBean.ts'
import { ZynColumnLayout } from '../../core/frame/ZynColumnLayout.ts'
import type { ZynLinkContainer } from '../list/ZynLinkContainer.ts'
import { text } from '../texts.ts'

/** A link to a screen of the component host: its name, whether it is a dashboard, and its input as JSON. */
type HostLink = Pick<LinkActionInfoBean, 'targetObject' | 'linkForm'> & { query: string }

const isDashboard = ({ linkForm }: HostLink): boolean => linkForm.toUpperCase() === 'DASHBOARD'

/** What the component host is told. Input that is no object is left out. */
export function hostConfiguration(link: HostLink): Record<string, unknown> {
  const { targetObject: componentName, query } = link
  const targetId = isDashboard(link) ? `dashboard_${componentName}` : componentName
  return { ...readObject(query), componentName, targetId, cacheComp: 'false' }
}

function readObject(json: string): object {
  try {
    const value: unknown = JSON.parse(json)
    return value instanceof Object && !Array.isArray(value) ? value : {}
  } catch {
    return {}
  }
}

/** Opens it over the page of the object that carries the link. Where the page has no component host, nothing opens. */
export function openHostLink(container: ZynLinkContainer, link: HostLink): void {
  logged('ZynLinkContainer', 'openHostLink', () => {
    debug(() => `openHostLink ${JSON.stringify(link)}`)
    const configuration = hostConfiguration(link)
    const [loader, name] = isDashboard(link) ? ['loadHostDashboard', link.targetObject] : ['loadComponent', String(configuration.targetId)]
    const load = onPage<(name: string, configuration: string) => unknown>(loader!)
    if (!load) throw new Error(`The page has no "${loader}".`)
    const widget = Object.assign(document.createElement('div'), { id: configuration.targetId, className: 'qvContentPlugin' })
    widget.setAttribute('name', 'qvContentPlugin')
    showLinkWidget(container, widget)
    load(name!, JSON.stringify(configuration))
  })
}

/** Over the whole window, until "Cancel" or the end of the page. */
export function showLinkWidget({ entry, left }: ZynLinkContainer, widget: HTMLElement): void {
  const dialog = Object.assign(document.createElement('div'), { id: 'dialogPopupPanel', className: 'dialog-page', role: 'dialog' })
  dialog.ariaLabel = entry.title
  const cancel = html`<button id="cancelButtonIcon" class="button icon-cancel" @click=${() => close()}>${text.cancel}</button>`
  const header = ZynColumnLayout.getLayout('three', { 2: cancel, 3: html`<h1 id="titleLabel" class="titleLabel">${entry.title}</h1>` })
  render(html`<header id="header" class="outerHeader">${header}</header><main class="contents">${widget}</main>`, dialog)
  const close = openPopup(dialog, { dismiss: () => close(), until: left })
}
