import { html } from 'lit'
import type { Screens } from '../core/screens.ts'
import { type Content, WallToWallPanel } from '../core/WallToWallPanel.ts'
import { type EditorEntry, toEditorEntry } from '../objects/EditorEntry.ts'
import { createEditor } from './createEditor.ts'
import { drawButtons } from './drawButtons.ts'
import type { Editor, EditorWays } from './Editor.ts'
import { openTransaction } from './openTransaction.ts'
import { ZynTransEditor } from './ZynTransEditor.ts'

/** The page of an open record. */
export class ZynEditorContainer extends WallToWallPanel {
  readonly editor: Editor

  constructor(owner: WallToWallPanel | undefined, entry: EditorEntry, ways: EditorWays) {
    super(entry.object.title, owner)
    this.editor = createEditor(entry, ways, this)
  }

  protected draw(): Content {
    const { editor } = this
    const { place } = editor
    this.setFooter(drawButtons(editor))
    if (place.kind === 'opening') return null
    if (place.kind === 'broken') return html`<p>${place.message}</p>`
    return html`${editor.ways.drawHeader(editor)}${place.element}`
  }
}

export function open(from: WallToWallPanel | undefined, what: Screens['editor']): ZynEditorContainer {
  const page = new ZynEditorContainer(from, toEditorEntry(what), ZynTransEditor)
  void openTransaction(page.editor)
  return page
}
