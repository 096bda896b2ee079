import { html } from 'lit'
import refresh from 'lucide-static/icons/refresh-cw.svg?raw'
import { icon } from '../../../kit/icon.ts'
import type { Content } from '../../core/frame/WallToWallPanel.ts'
import { getRefreshTimeText } from '../figures/refreshTime.ts'
import type { ZynDashBoardPage } from '../figures/ZynDashBoardPage.ts'
import { text } from '../texts.ts'

/** Whether the page shows any, so that their age stands above them. */
export const hasFigures = (reports: readonly ZynDashBoardPage[]): boolean => reports.some(({ state }) => state.kind === 'open')

/** How old the figures of a page are, those of its oldest component. A press brings newer ones of everything. */
export function drawAge(reports: readonly ZynDashBoardPage[], renew: () => void): Content {
  const states = reports.flatMap(({ components, figures }) => components.map(figures.of))
  const times = states.flatMap((state) => ('figures' in state && state.figures?.at) || [])
  const isBusy = states.some(({ kind }) => kind === 'loading')
  const isOld = states.some((state) => state.kind === 'figures' && state.isOld)
  const words = times.length ? getRefreshTimeText(Math.min(...times)) : text.refresh
  return html`<button type="button" class="chip" title=${text.refresh} aria-busy=${isBusy} @click=${renew}>
    ${icon(refresh)}${isOld ? `${words} · ${text.notRenewed}` : words}
  </button>`
}
