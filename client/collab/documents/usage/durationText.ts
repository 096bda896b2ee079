/** "1 hrs 2 mins 5 secs"; up to a minute in seconds. */
export function durationText(milliseconds: number): string {
  const seconds = Math.floor(milliseconds / 1000)
  const minutes = Math.floor(seconds / 60)
  const hours = Math.floor(minutes / 60)
  if (seconds <= 60) return `${seconds} secs`
  return `${hours ? `${hours} hrs ` : ''}${minutes % 60} mins ${seconds % 60} secs`
}
