/** Whether the phone has any network. */
export const isOnline = (): boolean => navigator.onLine

/** Runs each time the phone has lost its network or found one. */
export function watchNetwork(run: () => void, until: AbortSignal): void {
  for (const change of ['online', 'offline']) addEventListener(change, run, { signal: until })
}

const names: Record<string, string> = {
  ethernet: 'Ethernet connection',
  wifi: 'WiFi connection',
  '2g': 'Cell 2G connection',
  '3g': 'Cell 3G connection',
  '4g': 'Cell 4G connection',
  cellular: 'Cell generic connection',
  none: 'No network connection',
}

/** "online:WiFi connection": the state, and by what the phone is connected. */
export function connectionText(): string {
  const { type = '' } = (navigator as { connection?: { type?: string } }).connection ?? {}
  return `${isOnline() ? 'online' : 'offline'}:${names[type] ?? 'Unknown connection'}`
}
