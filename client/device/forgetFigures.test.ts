/*
 * Fills the storage with entries of several users, forgets ANN and CEM, and compares the keys that
 * are left. BOB is never forgotten, so his entries show that nothing is taken from a neighbour.
 */
import { expect, test } from 'vitest'
import { latestReplies } from '../../kit/stores/latestReplies.ts'
import { forgetFigures } from './forgetFigures.ts'

test('what dashboards have kept for a user goes, and nothing else; of his courses stays what the server does not know yet', async () => {
  localStorage.clear()
  const board = JSON.stringify({ view: [{}], USER_INFO: { LOGIN_ID: 'S1' } })
  const ofDashboards = (user: string): object => ({
    [`my_day${user}`]: board,
    [`TodaysServlet_${user}`]: '{}',
    [`RPTLAYOUT_sales_${user}`]: '{}',
    [`sales_selected_layout_${user}`]: '{}',
  })
  // `lastANN` ends with the user's name just as a dashboard's key does, but its value has no
  // `view` list, so it stays.
  Object.assign(localStorage, ofDashboards('ANN'), ofDashboards('BOB'), { lastANN: 'ANN', menu_ANN: '{}' })
  // Anything in `watched` or `answers` counts as unsent. ANN's entry shrinks to that; CEM's has
  // both empty and goes.
  const [unsent, sent] = [
    { watched: { C1: { D1: 60 } }, films: ['D1'] },
    { watched: {}, answers: {}, films: ['D1'] },
  ]
  Object.assign(localStorage, { COURSES_ANN: JSON.stringify(unsent), COURSES_CEM: JSON.stringify(sent) })
  for (const user of ['ANN', 'BOB']) await latestReplies.put(user, 'calls', { text: user, at: 1 })
  for (const user of ['ANN', 'CEM']) await forgetFigures(user)
  expect(Object.keys(localStorage).sort()).toEqual([...Object.keys(ofDashboards('BOB')), 'COURSES_ANN', 'lastANN', 'menu_ANN'].sort())
  expect(JSON.parse(localStorage.COURSES_ANN)).toEqual({ watched: unsent.watched })
  expect([await latestReplies.get('ANN', 'calls'), await latestReplies.get('BOB', 'calls')]).toEqual([
    undefined,
    { text: 'BOB', at: 1, owner: 'BOB', name: 'calls' },
  ])
})
