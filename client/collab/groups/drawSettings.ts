/*
 * Draws the settings tab of the group editor. Each control shows the draft's group as it is at the
 * time of drawing and writes straight back into it, so saving has nothing to collect from the
 * page.
 */
import { html, type TemplateResult } from 'lit'
import { drawSwitch } from '../people/drawSwitch.ts'
import { text } from '../texts.ts'
import type { GroupDraft } from './GroupDraft.ts'

/**
 * The codes that group.mayPost holds; mayPost() in rights.ts decides by the same ones.
 */
const posters: readonly [string, string][] = [
  ['A', text.everyone],
  ['O', text.owner],
  ['M', text.moderator],
]

/** What holds for a group. Only one that exists can be put to rest. */
export function drawSettings({ group, before }: GroupDraft, moderator: HTMLElement): TemplateResult {
  const turn = (key: 'needsApproval' | 'needsDocuments' | 'needsAcceptance' | 'isActive', label: string): TemplateResult =>
    drawSwitch(key, label, group[key], (isOn) => {
      group[key] = isOn
    })
  const drawPoster = ([code, label]: [string, string]): TemplateResult =>
    html`<label class="chip"><input type="radio" class="grpRdioBtn" name="AllowPost" .checked=${group.mayPost === code} @change=${() => {
      group.mayPost = code
    }}>${label}</label>`
  // Kept apart from `turn`, whose keys hold booleans: this one is "Y" or "N".
  const download = drawSwitch('autoDownload', text.automaticDownload, group.autoDownload === 'Y', (isOn) => {
    group.autoDownload = isOn ? 'Y' : 'N'
  })
  // A new group gets no switch for isActive and keeps the true it starts with.
  return html`<div class="fields">
    <div class="field"><fieldset class="choices" aria-labelledby="allowPost">${posters.map(drawPoster)}</fieldset><label id="allowPost" class="allowPostLbl" for="">${text.allowPost}</label></div>
    ${moderator}${turn('needsApproval', text.approval)}${turn('needsDocuments', text.documentInPost)}${download}
    ${turn('needsAcceptance', text.mustAccept)}${before ? turn('isActive', text.active) : null}
  </div>`
}
