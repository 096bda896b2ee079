/*
 * Draws the users of an account activity reply as rows with picture, name and battery gauges, and
 * a button that unfolds the sessions of that user with the objects opened in them. Which user is
 * unfolded is kept as a position in the list. The functions below the class draw single records
 * and share a map of pictures that outlives a render.
 */
import { html, nothing, type TemplateResult } from 'lit'
import { customElement, state } from 'lit/decorators.js'
import chevron from 'lucide-static/icons/chevron-right.svg?raw'
import { icon } from '../../../kit/icon.ts'
import { initialsOf, showPicture } from '../../../kit/popups/showPicture.ts'
import { readFigure } from '../../../kit/texts/readFigure.ts'
import type { AccountActivity, ObjectAccess, UserActivity, UserSession } from '../../../wire/figures/hosted/accountActivity.ts'
import { menuImagePath } from '../../../wire/menus/menuImage.ts'
import '../../host/controls/QvBatteryComponent.ts'
import { HostElement, input } from '../../host/HostElement.ts'
import { belowServer } from '../../host/serverAddress.ts'
import { textOf } from '../data/componentRows.ts'

/** Users, the battery of each one's phone, and what they have opened. The sessions of one user are open at a time. */
@customElement('account-activity-list')
export class AccountActivityComponent extends HostElement {
  @input(undefined, { attribute: false }) response?: { data?: AccountActivity }
  /**
   * Position in ACTIVITY_DATA of the user whose sessions are open, undefined when they are closed.
   * The first user has 0, so compare it and don't test it for truth.
   */
  @state() private isSession?: number

  private toggleSession(place: number): void {
    // With 2 open, a tap on 2 closes it, and a tap on 0 opens 0 instead.
    this.isSession = this.isSession === place ? undefined : place
  }

  protected override render(): TemplateResult {
    const users = this.response?.data?.ACTIVITY_DATA ?? []
    return users.length
      ? html`<div class="list accounts">${users.map((user, place) => this.drawUser(user, place))}</div>`
      : html`<p class="empty">Nobody has signed in</p>`
  }

  private drawUser(user: UserActivity, place: number): TemplateResult {
    const { USER_ID, LOGIN_BATTERY_STATUS: first, LOGOUT_BATTERY_STATUS: last, SESSIONS = [] } = user
    const name = nameOf(user)
    const isOpen = this.isSession === place
    // Draws no battery for a level that gives no figure. The comparison is with undefined so that
    // a phone at 0 percent still gets its gauge.
    const gauge = (level: unknown, words: string): unknown => {
      const percent = readFigure(level)
      return percent === undefined ? nothing : html`<qv-battery batterySize="small" .dataPercent=${percent} title=${words}></qv-battery>`
    }
    const turn = (event: Event): void => {
      // Keeps the tap from elements further up that listen for clicks as well.
      event.stopPropagation()
      this.toggleSession(place)
    }
    return html`<div class="row short">
        ${pictureOf(user, name, menuImagePath({ name: textOf(USER_ID), alternative: name }))}
        <span><strong>${name}</strong><small class="levels">${gauge(first, 'At the sign-in')}${gauge(last, 'At the sign-out')}</small></span>
        <button
          type="button"
          class="button ${isOpen ? 'transform-team-img' : 'transform-orgteam-img'}"
          aria-expanded=${isOpen}
          aria-label="Sessions of ${name}"
          @click=${turn}
        >
          ${icon(chevron)}
        </button>
      </div>
      ${isOpen ? html`<div class="sessions">${SESSIONS.map(drawSession)}</div>` : nothing}`
  }
}

/**
 * An empty text counts as missing, hence || and not ??: a USER_NAME of "" with the USER_ID "ANN"
 * gives "ANN". The graph names its bars with this function too, so both screens call a user the
 * same.
 */
export const nameOf = ({ USER_ID, USER_NAME }: UserActivity): string => textOf(USER_NAME) || textOf(USER_ID) || 'Unknown user'

/** Made once, or they would flicker with each session that is opened. */
const pictures = new WeakMap<UserActivity | ObjectAccess, HTMLElement>()

/** Initials stand there until it has come. */
function pictureOf(shown: UserActivity | ObjectAccess, name: string, address: string): HTMLElement {
  // The key is the record object itself. A redraw of the same response finds the same span, while
  // a new response with new objects gets new ones, and the weak map lets the old ones go along
  // with their records.
  const known = pictures.get(shown)
  if (known) return known
  const mark = Object.assign(document.createElement('span'), { className: 'mark square' })
  showPicture(mark, Object.assign(document.createElement('span'), { textContent: initialsOf(name) }), belowServer(address))
  pictures.set(shown, mark)
  return mark
}

/**
 * The details element opens and closes by itself, so no state is kept for it here. An empty
 * LOGOUT_TIME reads "still signed in", and a session without OBJECTS shows 0.
 */
const drawSession = ({ LOGIN_TIME, LOGOUT_TIME, OBJECTS = [] }: UserSession): TemplateResult => html`<details>
  <summary class="list-head"><span>${LOGIN_TIME} – ${LOGOUT_TIME || 'still signed in'}</span><span>${OBJECTS.length}</span></summary>
  ${OBJECTS.map(drawObject)}
</details>`

function drawObject(access: ObjectAccess): TemplateResult {
  // Without a DESCR the code serves as the name as well, for the line and for the initials in its
  // picture.
  const [code, name] = [textOf(access.OBJ_NAME), textOf(access.DESCR) || textOf(access.OBJ_NAME)]
  const address = menuImagePath({ name: code, object: 'object', objectName: code, alternative: name, docAttachType: 'Icon' })
  return html`<div class="row short">
    ${pictureOf(access, name, address)}<span><strong>${name}</strong><small>${access.ACCESS_TIME}</small></span>
  </div>`
}
