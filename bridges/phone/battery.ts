/** In per cent; empty where the web view doesn't tell. */
export async function batteryLevel(): Promise<string> {
  const { getBattery } = navigator as { getBattery?: () => Promise<{ level: number }> }
  const battery = await getBattery?.call(navigator).catch(() => undefined)
  return battery ? String(Math.round(battery.level * 100)) : ''
}
