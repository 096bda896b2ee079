/**
 * Runs work that moves the page: at once, or when a button that is being pressed is let go, for it would slip from under the finger.
 * After a tap only the click is still to come, after a mouse button has gone down there may be no click.
 */
export function afterPress(work: () => void): void {
  if (!document.querySelector(':active')) {
    work()
    return
  }
  const released = new AbortController()
  const release = (): void => {
    released.abort()
    setTimeout(work)
  }
  for (const end of ['pointerup', 'pointercancel', 'click'])
    document.addEventListener(end, release, { capture: true, signal: released.signal })
}
