import type { Descriptor } from '../client/fields/Descriptor.ts'
import { FormDataModel } from '../client/objects/record/FormDataModel.ts'
import { type PophelpDescriptor, readDescriptor } from '../wire/lookups/PophelpDescriptor.ts'

const blank = { type: '', format: '', length: 0, precision: 0, editStyle: '', source: '', multiValue: '', textCase: '', initial: '' }

/** For tests: a new record with a customer who is chosen from a lookup, his name, and a note. */
export function customerForm(lookup: Partial<PophelpDescriptor>, customer = '', object = `order_${Math.random()}`) {
  const model = new FormDataModel()
  const fields = Object.entries({ cust_code: customer, cust_name: '', note: 'Ring' }).map(([name, value]): Descriptor => {
    const id = `Detail1.1.${name}` as const
    model.setFieldValue(id, value)
    const own = name === 'cust_code' ? { ...readDescriptor(document.createElement('popup')), ...lookup } : undefined
    return { ...blank, id, name, label: name, required: false, fixed: false, hidden: false, lookup: own }
  })
  /** What others were told of the customer: the value before, and the one now. */
  const told: string[] = []
  const over = new AbortController()
  const context = {
    model,
    isViewed: false,
    until: over.signal,
    record: { object, editorId: 'DEMO1', keys: '', mode: 'A' } as const,
    awaitLookup() {},
    changed: (_: string, before: string): unknown => told.push(`${before} > ${model.get('Detail1.1.cust_code').value}`),
  }
  return { fields, context, over, model, told, values: () => model.buildRowMap(1, '1') }
}
