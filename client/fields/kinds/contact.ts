import { html } from 'lit'
import externalLink from 'lucide-static/icons/external-link.svg?raw'
import mail from 'lucide-static/icons/mail.svg?raw'
import phone from 'lucide-static/icons/phone.svg?raw'
import { icon } from '../../../kit/icon.ts'
import { ZynAlert } from '../../core/frame/popups/ZynAlert.ts'
import { session } from '../../core/session.ts'
import type { FieldKind } from '../FieldKind.ts'
import { text } from '../texts.ts'
import { contactAddress, isContact } from '../values/contactAddress.ts'
import { drawTextBox } from './drawTextBox.ts'

interface Way {
  keyboard: 'tel' | 'email' | 'url'
  drawing: string
  label: string
  /** What is said where the value leads nowhere. */
  refusal?: string
}

const ways: Record<string, Way> = {
  '[phone]': { keyboard: 'tel', drawing: phone, label: text.call, refusal: text.noPhone },
  '[email]': { keyboard: 'email', drawing: mail, label: text.write, refusal: text.noMail },
  '[weburl]': { keyboard: 'url', drawing: externalLink, label: text.visit },
}

/** A number to call, an address to write to or to open. Where the text can be changed only the button does that: a tap on the text must set the cursor. */
export const contact: FieldKind = {
  name: 'contact',
  fits: isContact,
  draw: (field, state, entry) => drawTextBox(field, state, entry, { keyboard: ways[field.format]!.keyboard }),
  mark(field, state, entry) {
    const { drawing, label, refusal } = ways[field.format]!
    // Phones have never opened pages from here.
    if (!refusal && session.page.callerInterface === 'MOBILE') return null
    const to = contactAddress(field, state.value)
    const follow = (event: Event): void => {
      if (to) return
      event.preventDefault()
      if (refusal) void ZynAlert.showAlert(refusal)
    }
    return html`<a class="button ${entry.isLocked(state) ? 'whole' : ''}" href=${to || '#'} target=${refusal ? '_self' : '_blank'} rel="noopener"
      aria-label=${label} @click=${follow}>${icon(drawing)}</a>`
  },
}
