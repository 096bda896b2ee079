import { expect, test } from 'vitest'
import { latestReplies } from '../../kit/stores/latestReplies.ts'
import { forgetFigures } from './forgetFigures.ts'

test('what dashboards have kept for a user goes, and nothing else', async () => {
  localStorage.clear()
  const board = JSON.stringify({ view: [{}], USER_INFO: { LOGIN_ID: 'S1' } })
  const ofDashboards = (user: string): object => ({
    [`my_day${user}`]: board,
    [`TodaysServlet_${user}`]: '{}',
    [`RPTLAYOUT_sales_${user}`]: '{}',
    [`sales_selected_layout_${user}`]: '{}',
  })
  Object.assign(localStorage, ofDashboards('ANN'), ofDashboards('BOB'), { lastANN: 'ANN', menu_ANN: '{}' })
  for (const user of ['ANN', 'BOB']) await latestReplies.put(user, 'calls', { text: user, at: 1 })
  await forgetFigures('ANN')
  expect(Object.keys(localStorage).sort()).toEqual([...Object.keys(ofDashboards('BOB')), 'lastANN', 'menu_ANN'].sort())
  expect([await latestReplies.get('ANN', 'calls'), await latestReplies.get('BOB', 'calls')]).toEqual([
    undefined,
    { text: 'BOB', at: 1, owner: 'BOB', name: 'calls' },
  ])
})
