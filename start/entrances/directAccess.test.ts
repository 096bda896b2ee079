/*
 * Opens one screen straight from a start page and checks which screen was opened, with what, and
 * in whose name. Each test writes the page's hidden elements into the document, runs the opening,
 * then reads the recorded openings, the session or the stored mark of who is signed in. Record,
 * session and document are shared between the tests, so a case must not rely on what an earlier
 * one left there.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { page } from 'vitest/browser'
import { ask } from '../../client/core/requests/ask.ts'
import { heldRequests } from '../../client/core/requests/heldRequests.ts'
import { leaveSession } from '../../client/core/requests/sessionMark.ts'
import { addScreens, type MenuEntry, type ScreenList } from '../../client/core/screens.ts'
import { session } from '../../client/core/session.ts'
import { readSettings } from '../../client/core/settings.ts'
import { sha256Digest } from '../../kit/texts/digest.ts'
import { enter, startAfresh } from '../../standin/server/instructions.ts'
import { applicationGroups } from '../../wire/signIn/applicationGroups.ts'
import { openDirectly } from './directAccess.ts'

const opened: [string, Record<string, unknown>][] = []
const shown = { enter: () => {} }
const screen = (name: string) => async () => ({
  open(_: unknown, what: Record<string, unknown>) {
    opened.push([name, what])
    // An object of type W gets no page. That sends the compact editor down its other path, where
    // it ends the entry form instead of entering a page.
    return (what.object as MenuEntry | undefined)?.type === 'W' ? undefined : shown
  },
})
// Social has to be registered as well: the opening first asks whether that screen can be opened,
// and otherwise shows only an alert.
addScreens({ object: screen('object'), editor: screen('editor'), feed: screen('feed'), social: screen('social') } as unknown as ScreenList)

const object = { name: 'sales_order', type: 'T', title: 'Orders' }
const usual = {
  callerInterface: 'MOBILE',
  user: 'DEMO',
  password: sha256Digest('demo'),
  hostUrl: '',
  appTheme: 'Orange',
  conApplNm: 'SFA',
  objectName: object.name,
  objectType: object.type,
  objectTitle: object.title,
  geo_position_option: '0',
  reauthenticate: 'false',
  social: 'false',
  socialGroup: 'G1',
}
/**
 * "ce" in small letters still chooses the compact editor, and any component makes these four other
 * elements compulsory.
 */
const editor = { component: 'ce', appDateFormat: 'dd-MMM-yyyy', dispDateFormat: '', pkValues: 'SO-1:', objAction: 'E' }

function show(values: Record<string, string>): void {
  document.body.innerHTML = Object.keys(values)
    .map((id) => `<div id="${id}" hidden></div>`)
    .join('')
  for (const [id, value] of Object.entries(values)) document.getElementById(id)!.textContent = value
  session.page = readSettings()
}

// The promise is returned so that a test starts only once the server has been reset.
beforeEach(() => {
  leaveSession()
  return startAfresh()
})
// The compact editor sets both flags to true and the other ways of opening don't reset them, so
// the next case would inherit them.
afterEach(() => {
  opened.length = 0
  Object.assign(session, { hostedMode: false, entryFormComponent: false })
})

// Capitals don't matter in these values: "n" goes to the object screen with its type unchanged,
// "a" becomes mode "A". Type T is not among the types without a list and so ends at the feed.
test.each([
  [{}, 'feed', { object }],
  [{ reauthenticate: 'TRUE' }, 'feed', { object }],
  [{ objectType: 'n' }, 'object', { object: { type: 'n' } }],
  [{ objectType: 'R' }, 'object', { object: { type: 'R' } }],
  [{ social: 'True' }, 'social', { group: 'G1', isAlone: true }],
  [editor, 'editor', { object, mode: 'E', keys: 'SO-1:' }],
  // Drawn without asking for the user again.
  [{ ...editor, objAction: 'a', reauthenticate: 'true', password: 'wrong' }, 'editor', { object, mode: 'A' }],
])('a page that says %o opens the %s', async (more, name, what) => {
  show({ ...usual, ...more })
  await openDirectly()
  // Only a partial match is possible, as the entry of the object also carries a random id.
  expect(opened).toMatchObject([[name, what]])
  expect([session.user.userID, document.getElementById('password')]).toEqual(['DEMO', null])
  expect(session.entryFormComponent).toBe(name === 'editor')
})

const mark = 'SIGNED_IN@orders.tornholm.example'
// A mark of the same user is kept as it is written, so "demo" stays. Another user's mark gives way
// only when the page re-authenticates.
test.each([
  ['DEMO', 'false', 'DEMO'],
  ['demo', 'true', 'demo'],
  ['SINGLE', 'false', 'SINGLE'],
  ['SINGLE', 'true', 'DEMO'],
])(
  'where %s is signed in around it, a page of DEMO that re-authenticates: %s leaves the session to %s',
  async (before, reauthenticate, after) => {
    localStorage.setItem(mark, JSON.stringify({ user: before }))
    show({ ...usual, hostUrl: 'https://orders.tornholm.example', reauthenticate })
    await openDirectly()
    expect(JSON.parse(localStorage.getItem(mark)!)).toMatchObject({ user: after })
    expect(opened).toHaveLength(1)
  },
)

test('a user whom the server does not take sees nothing, knows why, and acts for nobody else who has a session there', async () => {
  await enter('SINGLE')
  show({ ...usual, reauthenticate: 'true', password: 'wrong' })
  // Not awaited yet: the opening waits until its alert is closed, which the click on the next line
  // does.
  const end = openDirectly()
  await page.getByRole('alertdialog').getByRole('button').click()
  await end
  expect(opened).toEqual([])
  expect(await ask(applicationGroups, {})).toEqual({ kind: 'not sent', why: 'signed out' })
  // The hold outlasts this test, and later ones could send no requests.
  heldRequests.release()
})

test('an object that has no editor here ends at once, and the page around goes on', async () => {
  const goOn = vi.fn()
  vi.stubGlobal('isEntryFormComponent', goOn)
  // The address ends in a slash and a blank. The blank is trimmed first, otherwise the slash would
  // not be at the end and would stay.
  show({ ...usual, ...editor, objectType: 'W', hostUrl: 'https://orders.tornholm.example/ ' })
  await openDirectly()
  expect([goOn.mock.calls.length, session.entryFormComponent, session.server.hostUrl]).toEqual([
    1,
    false,
    'https://orders.tornholm.example',
  ])
})

test('a page that leaves something out is not half opened', async () => {
  const { objectType: _, ...rest } = usual
  show(rest)
  // The elements are checked before the session is touched, and the error names the one that is
  // missing.
  await expect(openDirectly()).rejects.toThrow('objectType')
})
