interface Manner {
  /** False: files can't be taken now, wherever they fall. */
  isOpen(): boolean
  take(files: readonly File[]): void
  until: AbortSignal
}

/** Files that fall on a form are chosen. One that falls beside it would open in the page's place, and all that was chosen would be lost. */
export function takeDropped(form: HTMLElement, { isOpen, take, until: signal }: Manner): void {
  const isHere = ({ target }: Event): boolean => isOpen() && form.contains(target as Node)
  const refuse = (event: DragEvent): void => {
    if (!form.isConnected) return // a page has made it and doesn't show it: files are the page's own
    event.preventDefault()
    if (event.dataTransfer && !isHere(event)) event.dataTransfer.dropEffect = 'none'
  }
  const drop = (event: DragEvent): void => {
    if (!form.isConnected) return
    event.preventDefault()
    const files = [...(event.dataTransfer?.files ?? [])]
    if (files.length && isHere(event)) take(files)
  }
  for (const name of ['dragenter', 'dragover'] as const) document.addEventListener(name, refuse, { signal })
  document.addEventListener('drop', drop, { signal })
}
