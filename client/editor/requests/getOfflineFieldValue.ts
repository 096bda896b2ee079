import type { Editor } from '../Editor.ts'

const days = ['work_date', 'event_date', 'travel_date']
const activities = ['activity_code', 'event_type']

/** What a field of a row stands for where there is no network: its day and its activity are those of the record. */
export function getOfflineFieldValue({ model, isOffline }: Editor, field: string, value: string): string {
  const name = field.toLowerCase()
  const textOf = (form: number, column: string): string => {
    const row = model.getRow(form, model.formNo === form ? model.domID : '1')
    return row?.fields.get(column)?.value.trim() ?? ''
  }
  if (!isOffline) return value
  if (days.includes(name)) return days.map((day) => textOf(1, day)).find(Boolean) ?? ''
  return activities.includes(name) ? textOf(2, 'activity_code') || value : value
}
