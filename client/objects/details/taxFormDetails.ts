import { type ObjFormDetails, plainForm } from '../../../wire/details/formDetails.ts'
import { taxForm } from '../../../wire/records/taxes.ts'
import { text } from '../texts.ts'

/** The taxes of a row pass for rows of a form, in all objects alike. The currency stands in no tax, so none is named. */
export const taxFormDetails: ObjFormDetails = {
  ...plainForm,
  no: String(taxForm),
  TranIdCols: '',
  title: text.taxes,
  scrFlag: 'T',
  // Lines end before "@" and "=": one that can't would be cut within an amount.
  dispMetadata:
    '<html>#<b>{line_no__tax}</b>&nbsp;<b>{tax_descr}</b> <small>On&nbsp;<b>{taxable_amt}</b> @&nbsp;' +
    '<b>{tax_perc}</b>&nbsp;<b>{rate_type}</b> =&nbsp;<b>{tax_amt}</b></small></html>',
}
