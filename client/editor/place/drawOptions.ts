import { html } from 'lit'
import ellipsis from 'lucide-static/icons/ellipsis-vertical.svg?raw'
import { icon } from '../../../kit/icon.ts'
import { PopupOptions } from '../../core/frame/popups/PopupOptions.ts'
import type { Content } from '../../core/frame/WallToWallPanel.ts'
import type { RecordOption } from '../../objects/actions/recordOptions.ts'
import { text as objects } from '../../objects/texts.ts'
import type { Editor } from '../Editor.ts'
import { editorOptions, rowOptions } from './editorOptions.ts'

/** The button that opens what else can be done with the record; none where there is nothing. */
export const drawOptions = (editor: Editor): Content => drawMenu(() => editorOptions(editor), objects.option, editor.left)

/** The same for a row where it stands in its list. */
export const drawRowOptions = (editor: Editor, formNo: number, domID: string, name: string): Content =>
  drawMenu(() => rowOptions(editor, formNo, domID), `${objects.option}: ${name}`, editor.left)

function drawMenu(find: () => RecordOption[], label: string, until: AbortSignal): Content {
  if (!find().length) return null
  const show = ({ currentTarget }: Event): void => {
    const options = find().map(({ title, icon, isGrave, run }) => ({ text: title, icon: icon(), style: isGrave ? 'bad' : '', run }))
    new PopupOptions(label, options).show(until, currentTarget as Element)
  }
  return html`<button class="button" aria-label=${label} @click=${show}>${icon(ellipsis)}</button>`
}
