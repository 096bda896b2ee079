/*
 * Draws the fields of the login form from the state in LoginForm and reports what the user enters
 * back to it through its setters. The caller chooses the rows; for each name in them, a control, a
 * label and perhaps a mark are looked up in tables keyed by that name. Nothing is held here
 * between drawings, so a change shows once the form is drawn again.
 */
import { html, type TemplateResult } from 'lit'
import { classMap } from 'lit/directives/class-map.js'
import chevronDown from 'lucide-static/icons/chevron-down.svg?raw'
import eye from 'lucide-static/icons/eye.svg?raw'
import eyeOff from 'lucide-static/icons/eye-off.svg?raw'
import lock from 'lucide-static/icons/lock.svg?raw'
import { icon } from '../../../kit/icon.ts'
import { keyValueStore } from '../../../kit/stores/keyValueStore.ts'
import { protectedStore } from '../../../kit/stores/protectedStore.ts'
import type { Content } from '../../core/frame/WallToWallPanel.ts'
import { text } from '../texts.ts'
import type { LoginForm } from './LoginForm.ts'
import { type LoginEntry, namedProtocol } from './loginEntry.ts'

type Name = keyof LoginEntry

/** By rows; two fields in one share it. */
export const connectionFields: Name[][] = [['userId'], ['password'], ['server'], ['protocol', 'device']]
/**
 * One field to a row, so none of them is drawn at half width.
 */
export const plainFields: Name[][] = [['userId'], ['password'], ['device'], ['workOffline'], ['savePassword'], ['server'], ['protocol']]
/** A hosted page signs in to the server that it came from. */
export const withoutServer = (rows: Name[][]): Name[][] => rows.map((row) => row.filter((name) => name !== 'server' && name !== 'protocol'))

/** `first` stands in the same box, above them. */
export function drawFields(form: LoginForm, rows: Name[][], first: Content = null): TemplateResult {
  // The name is the key to the three tables and also the target of the label, so each control must
  // carry it as its id.
  const draw = (name: Name, half: boolean): TemplateResult => {
    const required = name === 'userId' || name === 'password'
    return html`<div class=${classMap({ field: true, half, required, error: form.fault === name })}>
      ${controls[name](form)}<label for=${name}>${labels[name]}</label>${marks[name]?.(form)}
    </div>`
  }
  // A row only decides the width: ['protocol', 'device'] gives two halves, ['server'] one full
  // field. The rows themselves are flattened into one box.
  return html`<div class="fields">${first}${rows.map((row) => row.map((name) => draw(name, row.length > 1)))}</div>`
}

/**
 * Read once when the module loads, so texts changed later would not reach the labels.
 */
const labels: Record<Name, string> = {
  userId: text.userId,
  password: text.password,
  server: text.server,
  protocol: text.protocol,
  device: text.devicePreference,
  workOffline: text.workOffline,
  savePassword: text.savePassword,
}

/** Stands in the box for a password of which the device knows only the digest. */
const unknown = '\u{e000}'
/**
 * Removes the placeholder characters from what was entered. If a user types x behind the eight
 * that stand for a kept password, only "x" reaches the form, and a placeholder never becomes part
 * of a password.
 */
const typed = ({ target }: Event): string => (target as HTMLInputElement).value.replaceAll(unknown, '')

/** On a phone the keyboard would cover half of the page before it has been seen. */
const hasKeyboard = matchMedia('(pointer: fine)').matches

/**
 * Values are bound as properties, not attributes, because an attribute no longer changes what a
 * field shows once the user has typed in it.
 */
const controls: Record<Name, (form: LoginForm) => TemplateResult> = {
  userId: (form) => html`<input
    id="userId" name="username" autocomplete="username" autocapitalize="none" autocorrect="off" spellcheck="false" enterkeyhint="next"
    ?autofocus=${hasKeyboard && !form.entry.userId} aria-required="true" aria-invalid=${form.fault === 'userId'} .value=${form.entry.userId}
    @input=${(event: Event) => form.set('userId', typed(event))}>`,
  // A typed password comes first; without one, a kept digest shows as eight placeholders, and with
  // neither the field is empty. The focus starts here only when the user ID is already filled in.
  password: (form) => html`<input
    id="password" name="password" type=${form.isPasswordShown ? 'text' : 'password'} autocomplete="current-password" enterkeyhint="go"
    ?autofocus=${hasKeyboard && form.entry.userId !== ''} aria-required="true" aria-invalid=${form.fault === 'password'} .value=${form.entry.password || (form.digest && unknown.repeat(8))}
    @input=${(event: Event) => form.set('password', typed(event))}>`,
  server: (form) => html`<input
    id="server" name="server" inputmode="url" autocapitalize="none" autocorrect="off" spellcheck="false" enterkeyhint="go"
    ?readonly=${form.isServerLocked} aria-invalid=${form.fault === 'server'} .value=${form.entry.server}
    @input=${(event: Event) => form.set('server', typed(event))}>`,
  protocol: (form) => {
    const named = namedProtocol(form.entry.server)
    const chosen = named ?? form.entry.protocol
    return html`<select id="protocol" ?disabled=${named !== undefined}
      @change=${(event: Event) => form.set('protocol', typed(event) as LoginEntry['protocol'])}>
      ${['http', 'https'].map((one) => html`<option .selected=${one === chosen}>${one}</option>`)}
    </select>`
  },
  device: (form) => html`<select id="device" @change=${(event: Event) => form.set('device', typed(event) as LoginEntry['device'])}>
    <option value="MZ" .selected=${form.entry.device === 'MZ'}>${text.mobile}</option>
    <option value="TABPC" .selected=${form.entry.device === 'TABPC'}>${text.tablet}</option>
  </select>`,
  workOffline: (form) => drawSwitch(form, 'workOffline'),
  savePassword: (form) => drawSwitch(form, 'savePassword'),
}

/** Which switches can be used: both need what the device keeps. */
const works = { workOffline: keyValueStore.lasting, savePassword: keyValueStore.lasting && protectedStore.lasting }
/**
 * A switch that the device can't support is disabled but still shows its value from the entry.
 */
const drawSwitch = (form: LoginForm, name: 'workOffline' | 'savePassword'): TemplateResult => html`<label class="switch">
  <input id=${name} type="checkbox" ?disabled=${!works[name]} .checked=${form.entry[name]}
    @change=${({ target }: Event) => form.set(name, (target as HTMLInputElement).checked)}>
  <span class="slider round"></span>
</label>`

/**
 * Signs beside the controls; a name without an entry here gets none.
 */
const marks: Partial<Record<Name, (form: LoginForm) => Content>> = {
  password: (form) => {
    // What was left here by an earlier sign-in is not for showing.
    if (form.digest && !form.entry.password) return null
    // Icon and label name what a tap will do, not the present state: while the password is
    // visible, they offer to hide it.
    const [drawing, label] = form.isPasswordShown ? [eyeOff, text.hidePassword] : [eye, text.showPassword]
    return html`<button type="button" class="button" aria-label=${label} @click=${() => form.showPassword(!form.isPasswordShown)}>
      ${icon(drawing)}
    </button>`
  },
  server: (form) => (form.isServerLocked ? icon(lock) : null),
  // No arrow while the server field names the protocol, as the list is disabled then.
  protocol: (form) => (namedProtocol(form.entry.server) ? null : icon(chevronDown)),
  device: () => icon(chevronDown),
}
