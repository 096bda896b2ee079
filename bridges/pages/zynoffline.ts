import { ZynAlert } from '../../client/core/frame/popups/ZynAlert.ts'
import { ofUser } from '../../kit/ofUser.ts'
import { keyValueStore } from '../../kit/stores/keyValueStore.ts'
import { checkNull } from '../../kit/texts/checkNull.ts'

const day = 86_400_000
/** What pages have noted of the signed-in user. */
const user = ofUser(() => ({ details: {} as Record<string, unknown> }))

const fieldOf = (id: string): HTMLInputElement | null => document.getElementById(id) as HTMLInputElement | null
/** Elements that are no inputs hold a value, too, as an attribute. */
const getValueById = (id: string): string => fieldOf(id)?.value || fieldOf(id)?.getAttribute('value') || '0.0'
const numberOf = (id: string): number => Number.parseFloat(getValueById(id)) || 0

/** One decimal, and a half goes up: of 1.15 as of any other half, whatever the machine makes of it. */
const rounded = (value: number): string => (Math.round(Number((value * 10).toPrecision(12))) / 10).toFixed(1)

/** Quantity times landing rate, in the value field of the same row. */
function evalQuantity(id: string): void {
  const value = fieldOf(id.replace('quantity', 'value'))
  if (!value) return
  value.value = rounded(numberOf(id) * numberOf(id.replace('quantity', 'landing_rate')))
  // The record follows what is entered, not what stands in a field.
  value.dispatchEvent(new Event('input', { bubbles: true }))
}

function hasStore(): boolean {
  if (!keyValueStore.lasting) void ZynAlert.showAlert('Sorry, your browser does not support Web Storage...')
  return keyValueStore.lasting
}

/** What pages of the server work with when it is out of reach. */
export const zynoffline = {
  evalQuantity,
  getValueById,
  getItem: (key: string): string | null => (hasStore() ? keyValueStore.get(key) : ''),
  setItem(key: string, data: string): void {
    const failed = (error: unknown): never => {
      throw error
    }
    if (hasStore()) keyValueStore.set(key, data, failed)
  },
  checkNull: (value: unknown): string => checkNull(value as string).trim(),
  inDays: (from: Date, to: Date): number => Math.trunc((to.getTime() - from.getTime()) / day),
  setUserInfo(json: string): void {
    user().details = JSON.parse(json)
  },
  getUserInfo: (field: string): unknown => user().details[field] ?? '',
}
