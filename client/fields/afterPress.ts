/**
 * Runs at once, or when the user lets go of what he is pressing: whatever moves the page before that takes the button from under
 * his finger. After a tap only the click is still to come, after a mouse button has gone down there may be none.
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
  for (const end of ['pointerup', 'click']) document.addEventListener(end, release, { capture: true, signal: released.signal })
}
