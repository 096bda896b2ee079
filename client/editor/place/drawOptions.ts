import { html } from 'lit'
import ellipsis from 'lucide-static/icons/ellipsis-vertical.svg?raw'
import { icon } from '../../../kit/icon.ts'
import { PopupOptions } from '../../core/frame/PopupOptions.ts'
import type { Content } from '../../core/frame/WallToWallPanel.ts'
import { text as objects } from '../../objects/texts.ts'
import type { Editor } from '../Editor.ts'
import { editorOptions } from './editorOptions.ts'

/** The button that opens what else can be done with the record; none where there is nothing. */
export function drawOptions(editor: Editor): Content {
  if (!editorOptions(editor).length) return null
  const show = ({ currentTarget }: Event): void => {
    const options = editorOptions(editor).map(({ title, icon, isGrave, run }) => ({
      ...{ text: title, icon: icon(), style: isGrave ? 'bad' : '', run },
    }))
    new PopupOptions(objects.option, options).show(editor.left, currentTarget as Element)
  }
  return html`<button class="button" aria-label=${objects.option} @click=${show}>${icon(ellipsis)}</button>`
}
