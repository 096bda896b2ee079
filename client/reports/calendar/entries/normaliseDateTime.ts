/** Completes a date and time that the server has cut short: "12-Jan-2024 9:5" is "12-Jan-2024 09:5:00". */
export function normaliseDateTime(text: string): string {
  const [date = '', time, ...more] = text.trim().split(' ')
  if (more.length) return text
  if (!time?.includes(':')) return `${date} 00:00:00`
  const [hour = '', minute, second] = time.split(':')
  return `${date} ${hour.trim().padStart(2, '0')}:${minute || '00'}:${second || '00'}`
}
