import { session } from '../../core/session.ts'
import type { Keys } from '../../core/settings.ts'
import type { Editor } from '../Editor.ts'
import { type OfferedButton, offeredButtons } from '../place/offeredButtons.ts'
import { pressButton } from './runOrder.ts'

const buttons: Partial<Record<keyof Keys, OfferedButton['name']>> = {
  ...{ prev: 'Previous', next: 'Next', finish: 'Finish' },
  ...{ done: 'Done', cancel: 'Cancel' },
}

/** Whoever scans has no hand free: a code with a word of the start page presses the button. False when the form has no such button. */
export function runCommand(editor: Editor, word: string): boolean {
  const { commands } = session.page
  const names = Object.entries(buttons).flatMap(([key, name]) => (commands[key as keyof Keys] === word ? name : []))
  const button = offeredButtons(editor).find(({ name }) => names.includes(name))
  if (button) pressButton(editor, button.press)
  return button !== undefined
}
