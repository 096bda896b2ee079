/*
 * Feeds report descriptions, XML inside JSON, to readReportMetadata and checks what it makes of
 * quotes, nesting, double encoding and card markup.
 */
import { expect, test } from 'vitest'
import { readReportMetadata } from './reportMetadata.ts'

const report = (inside: string): string => JSON.stringify({ metaData: `<Root>${inside}</Root>` })

test('the texts of a report keep quotes and line ends, whichever quotes its attributes have', () => {
  const { title, subtitle, filters, views } = readReportMetadata(
    report(`<sub_title>A "good"\nyear</sub_title><page_title>Sales</page_title><filters><filter field_name="REGION" label='Region' show_ontitle='1'/></filters>
      <view id='1' name='Weeks'><component type='Map' source='S' dataSourceType='servlet' mapbypercent='1'><ComponentTitle>5" pipes</ComponentTitle></component></view>`),
  )
  expect([title, subtitle]).toEqual(['Sales', 'A "good"\nyear'])
  // The filter names no parameter, so field_name stands in for it.
  expect(filters).toMatchObject([{ fieldName: 'REGION', parameter: 'REGION', isOnTitle: true }])
  expect(views).toMatchObject([
    { name: 'Weeks', components: [{ title: '5" pipes', source: { from: 'S', isServlet: true }, chartProperties: { mapbypercent: '1' } }] },
  ])
})

test('a description that was written twice over is still read', () => {
  // The inner stringify puts quotes around the XML, which then can't be parsed; the reader blanks
  // double quotes and drops backslashes, and the single-quoted attribute comes through.
  const twice = JSON.stringify({ metaData: JSON.stringify("<Root><filters display='Y'/></Root>") })
  expect(readReportMetadata(twice).isFilterFirst).toBe(true)
  // The first has no metaData; the second is well-formed XML but holds neither filters nor a view.
  for (const other of ['{}', '{"metaData":"<Root>Sign in</Root>"}']) expect(() => readReportMetadata(other)).toThrow('No description')
})

test('a description is found wherever it stands', () => {
  // The view may lie at a deeper level, but the component must be its direct child.
  const metaData =
    "<report><about><page_title>Sales</page_title></about><views><view name='Weeks'><component type='Map'/></view></views></report>"
  const found = { title: 'Sales', views: [{ name: 'Weeks', components: [{ type: 'Map' }] }] }
  expect(readReportMetadata(JSON.stringify({ metaData }))).toMatchObject(found)
})

test('a card that is described by elements looks like one whose markup is a text', () => {
  const card = "<p><i class='ico'/><b>{name}</b> <span>{sum}</span><br/></p>"
  const [view] = readReportMetadata(report(`<view><component type='Card'><layout>${card}</layout></component></view>`)).views
  // The empty i gets a closing tag, as HTML would leave it open; br never has content and gets
  // none.
  expect(view!.components[0]!.layout!.markup).toBe('<p><i class="ico"></i><b>{name}</b> <span>{sum}</span><br></p>')
})
