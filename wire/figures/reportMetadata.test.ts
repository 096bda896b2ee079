import { expect, test } from 'vitest'
import { readReportMetadata } from './reportMetadata.ts'

const report = (inside: string): string => JSON.stringify({ metaData: `<Root>${inside}</Root>` })

test('the texts of a report keep quotes and line ends, whichever quotes its attributes have', () => {
  const { titles, filters, views } = readReportMetadata(
    report(`<sub_title>A "good"\nyear</sub_title><page_title>Sales</page_title><filters><filter field_name="REGION" label='Region' show_ontitle='1'/></filters>
      <view id='1' name='Weeks'><component type='Map' source='S' dataSourceType='servlet' mapbypercent='1'><ComponentTitle>5" pipes</ComponentTitle></component></view>`),
  )
  expect(titles).toEqual(['A "good"\nyear', 'Sales'])
  expect(filters).toMatchObject([{ fieldName: 'REGION', parameter: 'REGION', isOnTitle: true }])
  expect(views).toMatchObject([
    { name: 'Weeks', components: [{ title: '5" pipes', source: { from: 'S', isServlet: true }, chartProperties: { mapbypercent: '1' } }] },
  ])
})

test('a description that was written twice over is still read', () => {
  const twice = JSON.stringify({ metaData: JSON.stringify("<Root><filters display='Y'/></Root>") })
  expect(readReportMetadata(twice).isFilterFirst).toBe(true)
  expect(() => readReportMetadata('{}')).toThrow('No description')
})
