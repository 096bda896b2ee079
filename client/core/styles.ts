/** Sheets and theme colour of this device, at the start. */
export function setThemeColors(_deviceName: string): void {
  throw new Error('styles are not there yet')
}

/** The theme that a hosting page asks for; the device's own where it names none. */
export function selectTheme(_theme: string, _deviceName: string): void {
  throw new Error('styles are not there yet')
}
