/** The calendars of this phone, by their names, with what was added to them. */
const key = 'standinCalendars'
type Calendars = Record<string, string[][]>

const read = (): Calendars => JSON.parse(localStorage.getItem(key) ?? '{}')
const write = (calendars: Calendars): void => localStorage.setItem(key, JSON.stringify(calendars))

export function renewCalendar(name: string): string {
  write({ ...read(), [name]: [] })
  return 'renewed'
}

export function addEvent(name: string, ...event: string[]): string {
  const calendars = read()
  const events = calendars[name]
  if (!events) throw `There is no calendar "${name}".`
  write({ ...calendars, [name]: [...events, event] })
  return 'added'
}
