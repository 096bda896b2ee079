/*
 * Supplies the patterns for a day and for a month; reading, checking and drawing come from
 * `PickerControl`.
 */
import { customElement } from 'lit/decorators.js'
import { input } from '../../HostElement.ts'
import { applDateFormat } from '../../window.ts'
import { PickerControl } from './PickerControl.ts'

/** A day, in the format of the application. */
@customElement('qv-date-picker')
export class QVDatePickerComponent extends PickerControl {
  @input('dateFormat') dateFormat = ''
  protected override readonly picker = 'date'

  protected override get patterns(): [string, string, ...string[]] {
    const own = this.dateFormat || applDateFormat()
    const inNumbers = own.replace(/MMM+/, 'MM')
    // From `dd-MMM-yyyy` come `dd-MM-yyyy`, `dd-MMM-yy` and `dd-MM-yy` for typing; from `dd/MM/yy`
    // the last step makes `dd/MM/yyyy`. Some come out twice, which changes nothing, as the first
    // that fits is taken.
    return [own, own, inNumbers, own.replace('yyyy', 'yy'), inNumbers.replace('yyyy', 'yy'), inNumbers.replace(/\byy\b/, 'yyyy')]
  }
}

/** A month: "03/2026" as a value, "Mar 2026" for people. */
@customElement('qv-month-picker')
export class QVMonthPickerComponent extends PickerControl {
  protected override readonly picker = 'month'
  protected override readonly patterns: [string, string, ...string[]] = ['MM/yyyy', 'MMM yyyy', 'MMMM yyyy']
}
