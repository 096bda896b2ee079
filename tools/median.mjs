/** What one run takes, whatever disturbs a few of them. */
export function median(times) {
  return times.sort((a, b) => a - b)[Math.floor(times.length / 2)]
}
