import { html } from 'lit'
import { live } from 'lit/directives/live.js'
import check from 'lucide-static/icons/check.svg?raw'
import { icon } from '../../../../kit/icon.ts'
import type { Content } from '../../../core/frame/WallToWallPanel.ts'
import type { Editor } from '../../Editor.ts'
import { DefaultItemChange } from '../../order/DefaultItemChange.ts'
import { chooseRow } from './chooseRow.ts'
import { confirmAtOnce } from './confirmAtOnce.ts'

/** Of a row that is chosen: scripts of the page and our own style sheets each know one. */
export const chosenStyles = ['selected-feed', 'feedImgIconPnl-select']

/** Its user takes a row into the record, or gives it up. */
export function tick(editor: Editor, formNo: number, domID: string, isWanted: boolean): void {
  chooseRow(editor, formNo, domID, isWanted)
  DefaultItemChange(editor, formNo, domID)
  confirmAtOnce(editor, formNo, domID)
}

/** The box of a row that can be chosen. */
export function drawBox(editor: Editor, formNo: number, domID: string, isWanted: boolean, name: string): Content {
  const change = ({ target }: Event): void => tick(editor, formNo, domID, (target as HTMLInputElement).checked)
  return html`<input type="checkbox" aria-label=${name} .checked=${live(isWanted)} @change=${change}><span class="check">${icon(check)}</span>`
}
