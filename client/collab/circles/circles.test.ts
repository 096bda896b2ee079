/*
 * Checks what is sent when a circle is made or changed, and how the panel behaves against the test
 * server. The panel tests work on the page as a user would, and use letFail to make chosen
 * requests go wrong. Every test starts from the fresh state that beforeEach sets up.
 */
import { beforeEach, expect, test } from 'vitest'
import { page, userEvent } from 'vitest/browser'
import { enter, letFail, startAfresh } from '../../../standin/server/instructions.ts'
import { openStartPage } from '../../../tools/openStartPage.ts'
import type { Caller } from '../../../wire/exchange.ts'
import { changeCircle, makeCircle } from '../../../wire/social/circles.ts'
import { session } from '../../core/session.ts'
import { ZynMyCirclePanel } from './ZynMyCirclePanel.ts'

// The panel sends session.user.userID with each change, so the session must name the same user who
// has entered at the server.
beforeEach(async () => {
  openStartPage()
  await startAfresh()
  await enter('DEMO')
  Object.assign(session.user, { userID: 'DEMO', empName: 'Renée Martin' })
})

const button = (name: string) => page.getByRole('button', { name, exact: true })

test('of a new circle everything is sent, of another one only what has changed', () => {
  const caller = {} as Caller
  const circle = { id: '', name: 'A ~ ]]>', description: ' <b>', image: 'D1', needsAcceptance: true }
  const members = [{ kind: 'U', id: 'u~1', name: 'Ann~u2' } as const]
  // The characters ]]> would end a CDATA section, so the name is split there: the first section
  // ends after ]] and a second one holds the >. The description loses its leading space, and a
  // member is sent as id, tilde and kind, without the name.
  expect(makeCircle.parameters({ circle, members }, caller)).toMatchObject({
    ACCEPT_OPT: 'Yes',
    CIRCLE_DETAILS:
      '<Root><circle_columns><circle_name><![CDATA[A ~ ]]]]><![CDATA[>]]></circle_name><circle_descr><![CDATA[<b>]]></circle_descr>' +
      '<doc_id><![CDATA[D1]]></doc_id><circle_type>C</circle_type><accept_opt><![CDATA[Y]]></accept_opt></circle_columns>' +
      '<add_entities><entity><![CDATA[u~1~U]]></entity></add_entities></Root>',
  })
  const before = { ...circle, id: 'K1' }
  // Only the description differs, so DESCR is the one column sent; the name still goes along
  // outside the details. An empty list of additions gives an empty element.
  expect(changeCircle.parameters({ circle: { ...before, description: 'new' }, before, added: [], removed: members }, caller)).toMatchObject(
    {
      CIRCLE_ID: 'K1',
      CIRCLE_NAME: 'A ~ ]]>',
      CIRCLE_DETAILS:
        '<Root><circle_id><![CDATA[K1]]></circle_id><circle_columns><DESCR><![CDATA[new]]></DESCR></circle_columns>' +
        '<delete_entities><entity><![CDATA[u~1~U]]></entity></delete_entities><add_entities></add_entities></Root>',
    },
  )
})

test('nobody joins twice or without the server, and what can be done goes by what is selected', async () => {
  const list = new ZynMyCirclePanel()
  document.body.append(list.element)
  await expect.element(page.getByTitle('Stralsund')).toBeVisible()
  // Set before the loop, yet it meets the third case: the panel turns down the first two itself,
  // without a request.
  await letFail({ what: 'error', action: 'UPDATE_CIRCLE', message: 'Not today.' })
  for (const [typed, told] of [
    ['renée', 'Cannot add same circle'],
    ['str', 'Already added.'],
    ['tomás', 'Not today.'],
  ]) {
    await page.getByRole('combobox').fill(typed!)
    await expect.element(page.getByRole('option').first()).toBeVisible()
    await userEvent.keyboard('{Enter}')
    await expect.element(page.getByText(told!)).toBeVisible()
    await button('OK').click()
  }
  expect(document.querySelector('[title^="Tomás"]')).toBeNull()

  const offered = (): string[] => ['View', 'Modify', 'Delete'].filter((name) => button(name).query())
  // A person, an own circle, a circle of someone else's, and a mixture. Delete is missing from the
  // first two because it waits in the popup there.
  const cases: [string[], string[]][] = [
    [['Søren Kjær-Nielsen'], ['View']],
    [['Tasting team'], ['Modify']],
    [['Stralsund'], ['Delete']],
    [['Tasting team', 'Stralsund'], ['Delete']],
  ]
  // Pictures that come late move what a pointer would hit.
  const tap = (name: string): boolean => page.getByTitle(name).element().dispatchEvent(new MouseEvent('click'))
  for (const [names, options] of cases) {
    names.forEach(tap)
    expect([names, offered()]).toEqual([names, options])
    // The second round of clicks clears the selection for the next case.
    names.forEach(tap)
  }
  list.leave()
})

test('a list that may have changed isn’t shown as it was, and can be asked for again', async () => {
  const list = new ZynMyCirclePanel()
  document.body.append(list.element)
  await page.getByTitle('Stralsund').click()
  await button('Delete').click()
  // Set once the list is there, so it hits the request that follows the deletion and not the first
  // one.
  await letFail({ what: 'lost answer', action: 'GET_CIRCLE' })
  await page.getByRole('alertdialog').getByRole('button', { name: 'Delete' }).click()
  await expect.element(page.getByText('The connection to the server failed')).toBeVisible()
  // The failed load has emptied the selection, and the footer with it.
  expect(button('Delete').query()).toBeNull()
  // The delay leaves a time in which the message must already be gone though no list has come.
  await letFail({ what: 'late', action: 'GET_CIRCLE', ms: 300 })
  await button('Try again').click()
  await expect.element(page.getByText('The connection to the server failed')).not.toBeInTheDocument()
  await expect.element(page.getByTitle('Tasting team')).toBeVisible()
  // The deletion itself had gone through; only the list after it was lost.
  expect(page.getByTitle('Stralsund').query()).toBeNull()
  list.leave()
})
