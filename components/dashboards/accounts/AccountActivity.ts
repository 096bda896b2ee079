/*
 * Registers the entry for the list of sessions; AccountEntry does the asking and waiting, and what
 * it gets is passed on here.
 */
import { html } from 'lit'
import { customElement } from 'lit/decorators.js'
import type { AccountActivity as Reply } from '../../../wire/figures/hosted/accountActivity.ts'
import './AccountActivityComponent.ts'
import { AccountEntry } from './AccountEntry.ts'

@customElement('account-activity')
export class AccountActivity extends AccountEntry {
  protected draw(reply: Reply): unknown {
    // The list looks for the accounts under data, so the bare reply is wrapped.
    return html`<account-activity-list .response=${{ data: reply }}></account-activity-list>`
  }
}
