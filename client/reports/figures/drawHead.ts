/*
 * Builds the lit template above a component's figures. It keeps nothing of its own: every call
 * reads the component's state from the report's figures, and a tap goes back out through `close`,
 * `chooseGroup` or `refreshComponent`. What has nothing to say, such as an empty note or a missing
 * total, leaves no element behind.
 */
import { html, nothing } from 'lit'
import refresh from 'lucide-static/icons/refresh-cw.svg?raw'
import x from 'lucide-static/icons/x.svg?raw'
import { icon } from '../../../kit/icon.ts'
import { formatShortNumber } from '../../../kit/texts/shortNumber.ts'
import { writeFigure } from '../../../kit/texts/writeFigure.ts'
import type { ReportComponent } from '../../../wire/figures/reportMetadata.ts'
import type { Content } from '../../core/frame/WallToWallPanel.ts'
import { serverPage } from '../../core/requests/address.ts'
import { setTitleOnFilterSubmit } from '../filters/titles.ts'
import { text } from '../texts.ts'
import type { ShownGroup } from './getFltrDataJson.ts'
import { getRefreshTimeText } from './refreshTime.ts'
import { buildChartDataMSSG } from './totals.ts'
import type { ZynDashBoardPage } from './ZynDashBoardPage.ts'

interface Head {
  report: ZynDashBoardPage
  component: ReportComponent
  /** Stands large beside the title. */
  total?: number
  /** Closes the report, where it lies behind a figure and this component is its first. */
  close?(): void
  /** The rows that the head is about. */
  shown: ShownGroup
  chooseGroup(group: string): void
}

/** What stands above the figures of a component: its title, their age, their total, and whose rows are shown. */
export function drawHead({ report, component, total, close, shown, chooseGroup }: Head): Content {
  const state = report.figures.of(component)
  // Not every state has figures, so the key is tested before it is read; without them the note
  // about their age stays empty.
  const figures = 'figures' in state ? state.figures : undefined
  // Only a report that can be closed, one behind a figure, names its filters here.
  const narrowed = close ? setTitleOnFilterSubmit(report).trim() : ''
  const time = figures?.at ? `${text.refreshed} ${getRefreshTimeText(figures.at)}` : ''
  const selection = component.type.toLowerCase() === 'ssgrid' ? buildChartDataMSSG(shown.rows) : ''
  const isOld = state.kind === 'figures' && state.isOld
  // Empty notes are dropped before joining, so the dot stands only between two that say something.
  const notes = [narrowed, component.subtitle, selection, time, isOld ? text.notRenewed : ''].filter(Boolean).join(' · ')
  // After a failure there is no refresh button here. The total is compared with undefined, so a
  // total of 0 is still shown; its tooltip has the number in full.
  return html`${
    close && html`<button type="button" class="button closeButtonStyle" aria-label=${text.close} @click=${close}>${icon(x)}</button>`
  }
      ${
        state.kind === 'failed'
          ? null
          : html`<button type="button" class="button refrshIcon" aria-label="${text.refresh} ${component.title}" @click=${() => report.figures.refreshComponent(component)}>
              ${icon(refresh)}
            </button>`
      }
      <h2 class="componantTtl truncateText">${component.icon ? drawIcon(component.icon) : null}${component.title}</h2>
      ${notes ? html`<small class="refreshDatePanel refreshDateTime">${notes}</small>` : null}
      ${total === undefined ? null : html`<strong class="figure titleValPanel titleValLabel" title=${writeFigure(total)}>${formatShortNumber(total)}</strong>`}
      ${shown.names.length ? drawGroups(shown, chooseGroup) : null}`
}

/** An icon that doesn't come leaves no gap. */
function drawIcon(name: string): Content {
  const leave = ({ target }: Event): void => (target as Element).setAttribute('hidden', '')
  // Where `serverPage` gives no address, lit's `nothing` leaves out the `src` attribute
  // altogether.
  return html`<img class="componantTtlImg" alt="" src=${serverPage(`/vetra/images/${name}`) ?? nothing} @error=${leave} />`
}

/**
 * Rows without a group show as "-", but `choose` gets the real empty name, as that is what
 * `getFltrDataJson` compares with.
 */
const drawGroups = ({ names, shown }: ShownGroup, choose: (group: string) => void): Content =>
  html`<div class="chips">
    ${names.map((name) => html`<button type="button" class="chip" aria-pressed=${name === shown} @click=${() => choose(name)}>${name || '-'}</button>`)}
  </div>`
