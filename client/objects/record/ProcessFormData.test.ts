import { expect, test } from 'vitest'
import { ProcessFormData } from './ProcessFormData.ts'

const row = (form: number, domID: string, selected = 'Y') =>
  `<Detail${form} domID="${domID}" selected="${selected}"><a>${form}/${domID}</a></Detail${form}>`

test('selected rows are kept by form and row until they are dropped, in the order of both', () => {
  const saved = new ProcessFormData('mrp')
  saved.setFormDetails(11, `<Root>${row(11, '1')}</Root>`)
  saved.setFormDetails(2, `<Root>${row(2, '13')}${row(2, '14', 'N')}</Root>`)
  saved.setFormDetails(1, `<Root>${row(1, '11')}<Detail1 domID="2"><a>1/2</a></Detail1></Root>`)
  const kept = () => saved.rows.map((xml) => /\d+\/\d+/.exec(xml)?.[0])
  expect(kept()).toEqual(['1/2', '11/1', '1/11', '2/13'])
  saved.removeDetail(row(2, '13'), 2)
  saved.removeDetail(row(1, '11'), 1)
  expect(kept()).toEqual(['1/2', '11/1'])
})
