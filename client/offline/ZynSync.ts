import type { WallToWallPanel } from '../core/WallToWallPanel.ts'

/** How a run ended; `processed` counts what the server accepted. */
export type RunEnd =
  | { kind: 'done'; processed: number }
  /** Another run is under way: this one hasn't begun. */
  | { kind: 'running' }
  /** The rest waits. */
  | { kind: 'refused'; processed: number; id: string; message: string }
  /** The network, the server or the session has gone. */
  | { kind: 'broken off'; processed: number }

/** Sends what the signed-in user has stored, one after another, and then the attachments of all that was booked. */
export const ZynSync = {
  /** Never two at once, and every way out ends it. `openOnFailure`: the editor of a refused transaction opens. */
  sync(_options: { container?: WallToWallPanel; openOnFailure?: boolean } = {}): Promise<RunEnd> {
    throw new Error('sync is not there yet')
  },
  /** Uploads cached files by their ids. What was put off or failed waits for the next run. */
  syncAttachment(
    _ids: readonly string[],
    _options: { hideBusy?: boolean; withSyncLater?: boolean } = {},
  ): Promise<'done' | 'CANCEL' | 'failed'> {
    throw new Error('syncAttachment is not there yet')
  },
  /** For a record that was booked without ever waiting here: its attachments are uploaded by the next run, which is begun. */
  keepAttachments(_object: string, _editorId: string, _key: string): Promise<void> {
    throw new Error('keepAttachments is not there yet')
  },
}
