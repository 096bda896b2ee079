import { session } from '../core/session.ts'

/** Positions of the code; the date stands between them, two digits of the year first. */
const length = 10
const [start, end, padding] = ['~Z', '#~', '_']
const longestMinutes = 10

/** The signed-in employee as a text for a QR code, which shows him for ten minutes. It is scrambled, not secret. */
export function encodeQrCode(now = new Date()): string {
  const code = session.user.empCode.trim()
  const digits = now.toISOString().replace(/\D/g, '').slice(2, 12)
  const missing = Math.max(length - code.length, 0)
  const mixed = [...code.padEnd(length, padding)].map((sign, place) => sign + (digits[place] ?? ''))
  return `${start}${missing.toString(16)}${mixed.join('')}${end}`
}

/** The employee's code; "false" when the text is none, or was made more than ten minutes from now. */
export function decodeQrCode(text: string, now = new Date()): string {
  const [, missing = '', mixed = '', rest = ''] = new RegExp(`^${start}([0-9a])((?:.\\d){${length}})(.*)${end}$`, 's').exec(text) ?? []
  const digits = mixed.replace(/.(\d)/gs, '$1')
  const [year = 0, month = 0, day, hour, minute] = (digits.match(/\d\d/g) ?? []).map(Number)
  const made = Date.UTC(2000 + year, month - 1, day, hour, minute)
  const age = Math.trunc((now.getTime() - made) / 60_000)
  if (!(Math.abs(age) <= longestMinutes)) return 'false'
  const code = mixed.replace(/(.)\d/gs, '$1') + rest
  return code.slice(0, code.length - Number.parseInt(missing, 16))
}
