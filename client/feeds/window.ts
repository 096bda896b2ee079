import { offer } from '../../kit/window.ts'

/** A feed whose rows may be tapped through the server's markup. */
interface Listener {
  /** Whether the user sees it: other feeds may be open behind it. */
  isShown(): boolean
  tapped(key: string): void
}

/** What the page's attachments plugin calls pictures; nothing before the plugin is there. */
export const imageContent = (): unknown =>
  (window as { zynplugin?: { enums?: { ContentType?: Record<string, unknown> } } }).zynplugin?.enums?.ContentType?.IMAGE

const listeners = new Set<Listener>()

export function hearRowTaps(listener: Listener, until: AbortSignal): void {
  listeners.add(listener)
  until.addEventListener('abort', () => listeners.delete(listener))
}

offer({
  getRowWiseValue: (key: string) => [...listeners].find((one) => one.isShown())?.tapped(key),
  // The start page hands the record over as well; the feed has it from the same file.
  getRowFeedData: () => {},
})
