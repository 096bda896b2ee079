const open = new Set<string>()

/** Stored transactions that stand open in an editor. A run leaves them out: what it sent would not be what the user finishes. */
export const isBeingEdited = (id: string): boolean => open.has(id)

export function beginEditing(id: string, until: AbortSignal): void {
  open.add(id)
  until.addEventListener('abort', () => open.delete(id), { once: true })
}
