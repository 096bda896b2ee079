import { html, nothing } from 'lit'
import refresh from 'lucide-static/icons/refresh-cw.svg?raw'
import x from 'lucide-static/icons/x.svg?raw'
import { icon } from '../../../kit/icon.ts'
import type { FigureRow } from '../../../wire/figures/componentData.ts'
import type { ReportComponent } from '../../../wire/figures/reportMetadata.ts'
import type { Content } from '../../core/frame/WallToWallPanel.ts'
import { serverPage } from '../../core/requests/address.ts'
import { showNumber } from '../../fields/values/numberText.ts'
import { setTitleOnFilterSubmit } from '../filters/titles.ts'
import { text } from '../texts.ts'
import { getFltrDataJson } from './getFltrDataJson.ts'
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
  /** Of the column by which the rows are grouped: the value whose rows are shown. */
  group: string
  chooseGroup(group: string): void
}

/** What stands above the figures of a component: its title, their age, their total, and whose rows are shown. */
export function drawHead({ report, component, total, close, group, chooseGroup }: Head): Content {
  const state = report.figures.of(component)
  const figures = 'figures' in state ? state.figures : undefined
  const narrowed = close ? setTitleOnFilterSubmit(report).trim() : ''
  const time = figures?.at ? `${text.refreshed} ${getRefreshTimeText(figures.at)}` : ''
  const selection = component.type.toLowerCase() === 'ssgrid' ? buildChartDataMSSG(figures?.rows ?? []) : ''
  const isOld = state.kind === 'figures' && state.isOld
  const notes = [narrowed, component.subtitle, selection, time, isOld ? text.notRenewed : ''].filter(Boolean).join(' · ')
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
      ${total === undefined ? null : html`<strong class="figure titleValPanel titleValLabel">${showNumber(String(total), 0)}</strong>`}
      ${component.groupName && figures?.rows.length ? drawGroups(figures.rows, component.groupName, group, chooseGroup) : null}`
}

/** An icon that doesn't come leaves no gap. */
function drawIcon(name: string): Content {
  const leave = ({ target }: Event): void => (target as Element).setAttribute('hidden', '')
  return html`<img class="componantTtlImg" alt="" src=${serverPage(`/vetra/images/${name}`) ?? nothing} @error=${leave} />`
}

function drawGroups(rows: readonly FigureRow[], column: string, group: string, choose: (group: string) => void): Content {
  const { names, shown } = getFltrDataJson(rows, column, group)
  return html`<div class="chips">
    ${names.map((name) => html`<button type="button" class="chip" aria-pressed=${name === shown} @click=${() => choose(name)}>${name || '-'}</button>`)}
  </div>`
}
