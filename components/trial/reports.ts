/*
 * Shows the report components side by side, most of them fed from one generated set of 5000 rows.
 * The fields, axes and slices above the template say how these rows are grouped and summed, and
 * reports hands them to the components, each in a card. Two charts differ: one has its own two
 * rows, the other an empty object.
 */
import { html } from 'lit'
import type { ComponentData } from '../dashboards/data/componentRows.ts'
import '../dashboards/pivot/PivotGrid.ts'
import '../dashboards/pivot/PvChart.ts'
import '../dashboards/pivot/PvComponent.ts'
import '../dashboards/widgets/ChartComponent.ts'

const customers = [
  'Großhandel Schönfelder GmbH & Co. KG',
  'Delikatessen Weißmüller',
  'Café Grünwald',
  'Trattoria da Nicolò',
  'Bjørnstad Dagligvare AS',
]
/**
 * Runs parallel to customers: the same index gives a customer and his country, so both lists need
 * the same length.
 */
const countries = ['Germany', 'Germany', 'Germany', 'Italy', 'Norway']
const months = ['Oct', 'Nov', 'Dec', 'Jan']

/**
 * Nothing is random, so the figures are the same at each load. Row 7 is Germany, Café Grünwald,
 * Jan, SO-1001, amount 433 (7 * 7919 = 55433) and quantity 7. Four rows in a row share an order,
 * one for each month, while their customers differ.
 */
const rows = Array.from({ length: 5000 }, (_, place) => ({
  country: countries[place % 5],
  customer: customers[place % 5],
  month: months[place % 4],
  order: `SO-${1000 + (place >> 2)}`,
  amount: (place * 7919) % 1000,
  quantity: place % 12,
}))
const field = (id: string, value: string) => ({ id, value })
/**
 * The month carries its order along, since Oct to Jan is neither alphabetical nor the order within
 * one year.
 */
const [country, customer, month, order, amount] = [
  field('country', 'Country'),
  field('customer', 'Customer'),
  { ...field('month', 'Month'), sortOrder: months.join(',') },
  field('order', 'Order'),
  field('amount', 'Amount'),
]

const explorer: ComponentData = {
  title: 'Sales by country, EUR',
  reportName: 'sales_explorer',
  data: rows,
  type: 'tree',
  slice: { rows: [country, customer, order], columns: [month], measures: [amount], showTotals: true, showGrandTotals: true },
}
/**
 * The month chart takes only the first axis from here and adds a y-axis with a single value.
 */
const axes = [
  { id: 'x-axis', value: 'month', sortOrder: months.join(',') },
  { id: 'y-axis', columns: [amount, field('quantity', 'Quantity')] },
]

/**
 * Of the 5000 rows 3000 belong to Germany, and 1000 each to Italy and Norway.
 */
const counted = {
  data: rows,
  column_group: [
    {
      columns: [
        { aggFunction: 'COUNT', value: 'customer' },
        { aggFunction: 'GROUP_BY', value: 'country' },
      ],
    },
  ],
}
/**
 * One value lies above 100 percent, to show what a bar does then.
 */
const reached = {
  data: [
    { name: 'Visits', percent: 80 },
    { name: 'Orders', percent: 112 },
  ],
  column_group: [{ columns: [{ value: 'name', key: true }, { value: 'percent' }] }],
}

/**
 * The names in braces are keys of a row, and the drilldown names the same key as linkMetadata
 * beside it.
 */
const template = '<p><a drilldown="order">{{order}}</a>, <b>{{customer}}</b>: {{amount}} EUR</p>'

const card = (title: string, inside: unknown): unknown =>
  html`<section class="card whole"><h2 class="componantTtl">${title}</h2>${inside}</section>`

/** A report that its user arranges, and others that stay as they are. */
export const reports = (): unknown => html`<div class="cards">
  ${card('Sales by country, EUR', html`<pv-component .reportData=${explorer}></pv-component>`)}
  ${card('A column a level', html`<pivot-grid .reportData=${{ ...explorer, type: 'olap' }}></pivot-grid>`)}
  ${card('All rows', html`<simple-grid .dashboardData=${{ data: rows, linkMetadata: 'order' }}></simple-grid>`)}
  ${card('By a template', html`<simple-grid .dashboardData=${{ data: rows.slice(0, 3), template, linkMetadata: 'order' }}></simple-grid>`)}
  ${card('Sales by month', html`<pv-chart .dashboardData=${{ data: rows, column_group: axes.slice(0, 1).concat({ id: 'y-axis', value: 'amount' } as never) }}></pv-chart>`)}
  ${card('Sales and quantities', html`<bar-line-chart .reportData=${{ data: rows, column_group: axes }}></bar-line-chart>`)}
  ${card('Customers by country', html`<chart-component .reportData=${counted}></chart-component>`)}
  ${card('Reached', html`<chart-component type="H_BAR" .reportData=${reached}></chart-component>`)}
  ${card('No visits', html`<chart-component .reportData=${{}}></chart-component>`)}
</div>`
