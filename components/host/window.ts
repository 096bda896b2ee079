import { keyValueStore } from '../../kit/stores/keyValueStore.ts'

/** How dates are written here: as the page around the components says, else as the last sign-in has found, else in a usual way. */
export function applDateFormat(usual = 'dd/MM/yy'): string {
  const { zynnavigator } = window as { zynnavigator?: { applDateFormat?: string } }
  return zynnavigator?.applDateFormat || keyValueStore.get('APPL_DATE_FORMAT') || usual
}
