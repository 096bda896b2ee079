import { html, render } from 'lit'
import { endingWith } from '../../../kit/endingWith.ts'
import { debug, logged } from '../../../kit/log.ts'
import { openPopup } from '../../../kit/popups/popup.ts'
import { readObject } from '../../../kit/texts/readObject.ts'
import type { LinkActionInfoBean } from '../../../wire/details/LinkActionInfoBean.ts'
import type { WallToWallPanel } from '../../core/frame/WallToWallPanel.ts'
import { ZynColumnLayout } from '../../core/frame/ZynColumnLayout.ts'
import { hasComponent, hasDashboards } from '../../core/hosted/componentHost.ts'
import { createHostWidget } from '../../core/hosted/createHostWidget.ts'
import { type ComponentData, HostComponentLoader } from '../../core/hosted/HostComponentLoader.ts'
import type { MenuEntry } from '../../core/screens.ts'
import { text } from '../texts.ts'

/** A link to a screen of the component host: its name, whether it is a dashboard, and its input as JSON. */
type HostLink = Pick<LinkActionInfoBean, 'targetObject' | 'linkForm'> & { query: string }
/** The page of the object that carries the link. */
type Container = Pick<WallToWallPanel, 'left'> & { entry: MenuEntry }

const isDashboard = ({ linkForm }: Pick<HostLink, 'linkForm'>): boolean => linkForm.toUpperCase() === 'DASHBOARD'

export const canOpenHostLink = (link: Omit<HostLink, 'query'>): boolean =>
  isDashboard(link) ? hasDashboards() : hasComponent(link.targetObject)

/** What the component host is told. Input that is no object is left out. */
export function hostConfiguration(link: HostLink): ComponentData {
  const { targetObject: componentName, query } = link
  const targetId = isDashboard(link) ? `dashboard_${componentName}` : componentName
  return { ...readObject(query), componentName, targetId, cacheComp: 'false' }
}

/** Opens it over the page, until that is left or the user has seen enough. */
export function openHostLink(container: Container, link: HostLink): void {
  logged('ZynLinkContainer', 'openHostLink', async () => {
    debug(() => `openHostLink ${JSON.stringify(link)}`)
    if (!canOpenHostLink(link)) throw new Error(`The component host has no "${link.targetObject}".`)
    const configuration = hostConfiguration(link)
    const loader = new HostComponentLoader(link.targetObject, configuration.targetId, isDashboard(link) ? 'dashboard' : 'component')
    loader.componentData = configuration
    await loader.load(showLinkWidget(container, createHostWidget(configuration.targetId), loader.leave))
  })
}

/** Over the whole window, until "Cancel" or the end of the page. What it gives back ends with it. */
export function showLinkWidget({ entry, left }: Container, widget: HTMLElement, leave: HostComponentLoader['leave']): AbortSignal {
  const dialog = Object.assign(document.createElement('div'), { id: 'dialogPopupPanel', className: 'dialog-page', role: 'dialog' })
  dialog.ariaLabel = entry.title
  const shown = endingWith(left)
  const close = (): unknown => leave(() => shown.abort())
  const cancel = html`<button id="cancelButtonIcon" class="button icon-cancel" @click=${close}>${text.cancel}</button>`
  const header = ZynColumnLayout.getLayout('three', { 2: cancel, 3: html`<h1 id="titleLabel" class="titleLabel">${entry.title}</h1>` })
  render(html`<div id="header" class="outerHeader">${header}</div><div class="contents">${widget}</div>`, dialog)
  openPopup(dialog, { dismiss: close, until: shown.signal })
  return shown.signal
}
