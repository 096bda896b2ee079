/** Tells that another day is today: past midnight, and where a phone that slept with its page open wakes up. Nobody is told while he can't see it. */
export function watchToday(changed: () => void, until: AbortSignal): void {
  let today = new Date().toDateString()
  const look = (): void => {
    if (document.hidden) return
    const before = today
    today = new Date().toDateString()
    if (today !== before) changed()
  }
  const timer = setInterval(look, 60_000)
  until.addEventListener('abort', () => clearInterval(timer), { once: true })
  document.addEventListener('visibilitychange', look, { signal: until })
}
