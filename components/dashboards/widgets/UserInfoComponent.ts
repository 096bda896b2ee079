/*
 * Shows a person with picture, name, lines of details, a box of options and a button for
 * deactivating. New dashboardData is first worked through in willUpdate, which settles picture,
 * person and option and tells them as onRowSelect before anything is drawn. Choosing in the box
 * tells the same event again with the other option. The button sends the server's own link as
 * onLink.
 */
import { html, nothing, type PropertyValues, type TemplateResult } from 'lit'
import { customElement } from 'lit/decorators.js'
import { live } from 'lit/directives/live.js'
import { styleMap } from 'lit/directives/style-map.js'
import chevronDown from 'lucide-static/icons/chevron-down.svg?raw'
import userX from 'lucide-static/icons/user-x.svg?raw'
import { icon } from '../../../kit/icon.ts'
import { initialsOf, showPicture } from '../../../kit/popups/showPicture.ts'
import type { DashboardLinkInfo } from '../../../wire/figures/hosted/dashboards.ts'
import { menuImagePath } from '../../../wire/menus/menuImage.ts'
import { leaveOut } from '../../host/fallBackTo.ts'
import { HostElement, input } from '../../host/HostElement.ts'
import { belowServer, getAssetImageURL } from '../../host/serverAddress.ts'
import { listOf } from '../data/componentRows.ts'

/**
 * Shared by all rows, though each reads other members: type matters only in the lines of the name,
 * and value only as the words on the button.
 */
interface Detail {
  type?: string
  displayVal?: string
  fontSize?: string
  color?: string
  value?: string
}

interface InfoRow {
  icon?: string
  detail?: Detail[]
}

/**
 * The box shows value; id identifies the option when new figures arrive.
 */
interface Option {
  id: string
  value: string
}

interface Named extends InfoRow {
  userId?: string
  userName?: string
}

/** Each member has one row or several. */
interface Info {
  picture?: Named | Named[]
  details?: InfoRow | InfoRow[]
  options?: Option | Option[]
  deactivate?: InfoRow | InfoRow[]
}

const looks = ({ fontSize, color }: Detail) => styleMap({ 'font-size': fontSize, color })

/** Somebody in a few lines, and what can be done with him. */
@customElement('user-info')
export class UserInfoComponent extends HostElement {
  @input(undefined, { attribute: false }) dashboardData?: { data?: Info; obj_links?: readonly DashboardLinkInfo[] }
  /**
   * One element for the whole life of the component: showPicture fills it, and each drawing puts
   * the same one in place.
   */
  private readonly picture = Object.assign(document.createElement('span'), { className: 'mark big' })
  /**
   * The person of the last figures, needed to tell whether the next ones are about somebody else.
   * It is empty where no userId came.
   */
  private person: { userId?: string; userName?: string } = {}
  /** What the box shows. */
  private option?: Option

  protected override willUpdate(changed: PropertyValues<this>): void {
    if (!changed.has('dashboardData')) return
    const [{ userId = '', userName = '', detail = [] } = {}] = listOf(this.dashboardData?.data?.picture)
    // The name is userName, else the first detail of type "text", else the userId: with nothing
    // but "ANN" given, the name is "ANN".
    const name = userName || (detail.find(({ type }) => type === 'text')?.displayVal ?? userId)
    const initials = Object.assign(document.createElement('span'), { textContent: initialsOf(name) })
    // Without a userId no address is made for a picture.
    showPicture(this.picture, initials, userId && belowServer(menuImagePath({ name: userId, alternative: name })))
    const options = listOf(this.dashboardData?.data?.options)
    // What was chosen for one person is nobody else's.
    const chosen = userId === this.person.userId ? options.find(({ id }) => id === this.option?.id) : undefined
    // The old option is found again by id, and its new object is kept, since render compares
    // objects and not ids. Where it is gone, or the person is another, the first option is taken;
    // with no options this is undefined.
    this.option = chosen ?? options[0]
    // Must come after the comparison above, which needs the person of before. Someone without a
    // userId is kept as an empty object, so two such persons in a row never count as the same one.
    this.person = userId ? { userId, userName: name } : {}
    // Nothing is told where there is neither a person nor an option.
    if (userId || this.option) this.tellRow()
  }

  /** Links start from him, and know the option that stands there. */
  private tellRow(): void {
    // Gives one flat object, such as id and value of the option beside userId and userName. The
    // person is spread last and would win over members of the same name.
    this.emit('onRowSelect', { ...this.option, ...this.person })
  }

  /** The link that the server has for it. */
  private get deactivation(): DashboardLinkInfo | undefined {
    // Where the server sends no such link, render leaves the button out.
    return this.dashboardData?.obj_links?.find(({ FieldName }) => FieldName === 'Deactivate')
  }

  protected override render(): unknown {
    const { picture, details, options, deactivate } = this.dashboardData?.data ?? {}
    // The index fits because the box is drawn from the same list in the same order. Setting the
    // option asks for no redraw, as the box already shows it. That is also why the options below
    // use live(): a choice changes the page behind Lit's back, so the comparison has to be with
    // what the box really has and not with the last drawing.
    const choose = ({ target }: Event): void => {
      this.option = listOf(options)[(target as HTMLSelectElement).selectedIndex]
      this.tellRow()
    }
    const link = this.deactivation
    const leave = (): void => this.emit('onLink', link)
    return html`<div class="aboutUser">
      <div class="row who">${this.picture}<span>${listOf(picture).flatMap(({ detail = [] }) => detail.map(drawName))}</span></div>
      ${listOf(details).map(drawLine)}
      ${
        listOf(options).length
          ? html`<div class="fields"><div class="field">
              <select id="userOptions" @change=${choose}>${listOf(options).map((one) => html`<option value=${one.id} .selected=${live(one === this.option)}>${one.value}</option>`)}</select>
              <label for="userOptions">Options</label>${icon(chevronDown)}
            </div></div>`
          : nothing
      }
      ${
        link
          ? html`<button type="button" class="row short" @click=${leave}>${icon(userX)}<span>${listOf(deactivate)[0]?.detail?.[0]?.value ?? 'Deactivate'}</span></button>`
          : nothing
      }
    </div>`
  }
}

/** A line of his name; an icon is the first letter of what it stands for. */
function drawName(detail: Detail): unknown {
  // Only "icon" and "text" are drawn, and nothing without a displayVal. The first letter is taken
  // by spreading, which keeps a character made of two UTF-16 units whole.
  const { type, displayVal } = detail
  if (!displayVal) return nothing
  if (type === 'icon') return html`<span class="mark">${[...displayVal][0]}</span>`
  return type === 'text' ? html`<strong style=${looks(detail)}>${displayVal}</strong>` : nothing
}

/**
 * Unlike in the name, an empty displayVal is shown here, as "NA", and type plays no part. The
 * icon's name is encoded, so a slash or question mark in it can't change the path. The space after
 * each text keeps neighbours apart.
 */
const drawLine = ({ icon: name, detail = [] }: InfoRow): TemplateResult => {
  return html`<div class="row short">
    ${name ? html`<img class="iconOfLine" src="${getAssetImageURL()}/svg/${encodeURIComponent(name)}.svg" alt="" @error=${leaveOut} />` : nothing}
    <span>${detail.map((one) => html`<span style=${looks(one)}>${one.displayVal || 'NA'} </span>`)}</span>
  </div>`
}
