export interface PairedDevice {
  deviceName: string
  status: string
  deviceType: string
}

/** What the phone says of its paired devices. Nothing where it names no list; an empty list is one. */
export function readPairedDevices(text: string): PairedDevice[] | undefined {
  let answer: unknown
  try {
    answer = JSON.parse(text)
  } catch {
    return undefined
  }
  const list = (answer as { pairedDevices?: unknown } | null)?.pairedDevices
  if (!Array.isArray(list)) return undefined
  return list
    .filter((one): one is Record<string, unknown> => typeof one === 'object' && one !== null)
    .map((one) => {
      const value = (name: keyof PairedDevice): string => String(one[name] ?? '').replaceAll('"', '')
      return { deviceName: value('deviceName'), status: value('status'), deviceType: value('deviceType') }
    })
}
