import { expect, type Page, test } from 'playwright/test'
import { writeDate } from '../kit/texts/dates.ts'
import { arrivals, letFail, writeAs } from '../standin/server/instructions.ts'
import { answer, button, enterInto, field, followMenus, goToWork, message, signIn, startWork } from './goToWork.ts'

/** Without the placeholder of those that are on their way. */
const posts = (page: Page) => page.locator('article.post:not([aria-busy])')
/**
 * Looked up anew at each use, so it means another post as soon as a newer one stands on top.
 */
const first = (page: Page) => posts(page).first()

/**
 * Follows the menus from the start page. The button to share belongs to a loaded post, so waiting
 * for it keeps a test from acting on an empty group.
 */
async function openGroup(page: Page, name: string): Promise<void> {
  await followMenus(page, 'Social', 'My Groups', name)
  await expect(first(page).getByRole('button', { name: 'Share' })).toBeVisible()
}

/**
 * The button is called 'Add photos and files' at first and 'Add' when the box already has a photo,
 * hence the parameter.
 */
async function addPhoto(page: Page, add = 'Add photos and files'): Promise<void> {
  await button(page, add).tap()
  // Listening starts before the tap that opens the chooser and is awaited after it. Awaiting it
  // here would block the test, and starting later could miss the event.
  const chosen = page.waitForEvent('filechooser')
  await button(page, 'Camera').tap()
  // The path counts from the directory in which the tests are started.
  await (await chosen).setFiles('standin/server/companies/sample/documents/PALLET.jpg')
  // More than one 'Done' can be on the page; the last one is meant.
  await button(page, 'Done').last().tap()
}

test('a user scrolls through a long group, writes with a photo, hears of a colleague, reacts, comments, and shares the post', async ({
  page,
}) => {
  await startWork(page)
  await openGroup(page, 'Cold store Århus')
  // Reaching the last post loads more: at least 10 are there at first, then 20, then 30. More than
  // that is fine, since loading may run ahead.
  for (const many of [10, 20, 30]) {
    await expect.poll(() => posts(page).count()).toBeGreaterThanOrEqual(many)
    await posts(page).last().scrollIntoViewIfNeeded()
  }
  await field(page, 'Write a post').scrollIntoViewIfNeeded()
  // Characters with a meaning in HTML and XML, among them ]]>, which ends a CDATA section. They
  // must come back as text and not as markup.
  const words = 'Gate 2 <b>is</b> open ]]> & dry'
  await addPhoto(page)
  await expect(button(page, 'Post')).toBeVisible()
  await field(page, 'Write a post').fill(words)
  // Two quick taps must make one post, as the count below proves.
  await button(page, 'Post').dblclick()
  await expect(page.getByText(words)).toHaveCount(1)
  await expect(first(page)).toContainText(words)
  await expect(first(page).locator('.document')).toHaveCount(1)
  await expect(field(page, 'Write a post')).toHaveValue('')

  // Written at the server and not in the page, which has to show it without a reload.
  await writeAs({ user: 'SINGLE', group: 'G17', message: 'I have seen it, too' }, page.request)
  await expect(first(page)).toContainText('I have seen it, too')
  await expect(first(page).getByRole('button', { name: 'Share' })).toBeVisible()

  // Found by its words, because the colleague's post now stands above it.
  const own = posts(page).filter({ hasText: words })
  await own.getByRole('button', { name: 'Like' }).tap()
  await expect(own.getByRole('button', { name: 'Like' })).toHaveAttribute('aria-pressed', 'true')
  await own.getByRole('button', { name: 'Comments' }).tap()
  const comments = page.getByRole('dialog', { name: 'Comments' })
  // The box for a new comment is the last one in the dialog, and so is its button. Boxes for
  // replies stand before it.
  await comments.getByRole('textbox').last().fill('Thanks to the <morning> shift')
  await comments.getByRole('button', { name: 'Post' }).last().tap()
  await expect(comments.getByText('Thanks to the <morning> shift')).toHaveCount(1)
  // This tap opens the box for a reply; the next one on the same name, after the text is filled
  // in, sends it.
  await comments.getByRole('button', { name: 'Reply' }).first().tap()
  await comments.getByRole('textbox').first().fill('You are welcome')
  await comments.getByRole('button', { name: 'Reply' }).first().tap()
  await expect(comments.getByText('You are welcome')).toBeVisible()
  await comments.getByRole('button', { name: 'Close' }).tap()

  await own.getByRole('button', { name: 'Share' }).tap()
  await page.getByRole('combobox').fill('dam')
  await page.getByRole('option').first().tap()
  await page.getByRole('dialog').getByRole('button', { name: 'Share' }).tap()
  await expect(page.getByRole('dialog')).toBeHidden()
  await button(page, 'Back').tap()
  // This group takes posts only with a photo or a paper, so the shared post must bring its photo
  // along.
  await page.getByText('Damaged goods <photos only>').tap()
  await expect(first(page)).toContainText(words)
  await expect(first(page).locator('.document')).toHaveCount(1)
})

test('a reaction is chosen, changed and taken back by finger and by mouse, and whoever changes his mind chooses none', async ({ page }) => {
  await startWork(page)
  await openGroup(page, 'Cold store Århus')
  const like = first(page).locator('.Zyn-ImgLabelFlwpnl')
  const bar = page.getByRole('group', { name: 'React' })
  const phone = await page.context().newCDPSession(page)
  // Playwright's tap presses and lifts at once, so a finger that stays down has to be sent through
  // the DevTools protocol. Lifting it names no points, and the list is then empty, as the protocol
  // wants it.
  const touch = (type: 'touchStart' | 'touchMove' | 'touchEnd', ...touchPoints: { x: number; y: number }[]): Promise<unknown> =>
    phone.send('Input.dispatchTouchEvent', { type, touchPoints })
  // A trial does all that comes before a tap, such as scrolling and waiting until the button
  // stands still, but does not tap. Otherwise the position measured next might no longer be right.
  await like.tap({ trial: true })
  const { x, y, width, height } = (await like.boundingBox())!
  const middle = { x: x + width / 2, y: y + height / 2 }
  // Leaves the finger down. The caller has to lift it, or the next press would begin with one
  // still there.
  const hold = async (): Promise<void> => {
    await touch('touchStart', middle)
    await expect(bar).toBeVisible()
  }

  await hold()
  // The finger slides 200 pixels below the button and lifts there: the bar closes, and nothing is
  // chosen.
  await touch('touchMove', { x: middle.x, y: middle.y + 200 })
  await touch('touchEnd')
  await expect(bar).toHaveCount(0)
  await hold()
  // Lifted in place, the finger leaves the bar open, so that a reaction can be tapped. Here a tap
  // on the heading closes it instead.
  await touch('touchEnd')
  await page.getByRole('heading', { name: 'Cold store Århus' }).tap()
  await expect(bar).toHaveCount(0)
  await expect(like).toHaveText('Like')
  await expect(like).toHaveAttribute('aria-pressed', 'false')
  await hold()
  await touch('touchEnd')
  await bar.getByRole('button', { name: 'Wow' }).tap()
  await expect(like).toContainText('Wow')
  // With a reaction set, a tap takes it back and does not turn it into 'Like'.
  await like.tap()
  await expect(like).toHaveAttribute('aria-pressed', 'false')

  for (const isPressed of ['true', 'false']) {
    // The mouse has to leave the button first, for only entering it anew opens the bar. The first
    // round sets the reaction and the second takes it back.
    await page.mouse.move(0, 0)
    await like.hover()
    await expect(bar).toBeVisible()
    await like.click()
    await expect(like).toHaveAttribute('aria-pressed', isPressed)
    // The bar must be gone although the mouse still rests on the button.
    await expect(bar).toHaveCount(0)
  }
})

test('what a group refuses stays in its box, and an answer that is lost posts nothing twice', async ({ page }) => {
  await startWork(page)
  await openGroup(page, 'Damaged goods <photos only>')
  await field(page, 'Write a post').fill('Only words')
  await button(page, 'Post').tap()
  await expect(message(page)).toContainText('only with a photo or a paper')
  await message(page).getByRole('button').tap()
  await expect(field(page, 'Write a post')).toHaveValue('Only words')
  // Unsent words hold the user back with a question. Once he keeps them and once he drops them,
  // and only then does the way lead out of the group.
  await button(page, 'Back').tap()
  await expect(message(page)).toBeVisible()
  await answer(page, 'Keep editing')
  await expect(field(page, 'Write a post')).toHaveValue('Only words')
  await button(page, 'Back').tap()
  await answer(page, 'Drop changes')

  await page.getByText('Who is at the fair?').tap()
  // The server takes the post, but its answer does not reach the page. The box still has to be
  // emptied, and the post must stand there once.
  await letFail({ what: 'lost answer', action: 'Discussion' }, page.request)
  await field(page, 'Write a post').fill('At the coffee')
  await button(page, 'Post').tap()
  await expect(field(page, 'Write a post')).toHaveValue('')
  // Looks only inside posts, so that words left in the box would not count.
  await expect(page.locator('article').getByText('At the coffee')).toHaveCount(1)
})

test('a post whose answer goes with the network stands there once when that is back, and its writer goes on with the next', async ({
  page,
  context,
}) => {
  await startWork(page)
  await openGroup(page, 'Who is at the fair?')
  const box = field(page, 'Write a post')
  await box.fill('At the coffee')
  await page.route(/action=Discussion/, async (route) => {
    // Passes the post on to the server before the network is cut. The page sees only a failed
    // request and cannot tell whether the post has arrived.
    await route.fetch()
    await context.setOffline(true)
    await route.abort()
  })
  await button(page, 'Post').tap()
  await expect(message(page)).toContainText('it may have arrived already')
  await message(page).getByRole('button').tap()
  await expect(box).toHaveValue('At the coffee')
  // The writer changes his text before the fate of the first post is known.
  await box.fill('At gate 3')
  // Removed before the network returns, or the next post would be cut off in the same way.
  await page.unroute(/action=Discussion/)
  await context.setOffline(false)
  await expect(page.locator('article').getByText('At the coffee')).toHaveCount(1)
  // Finding the first post at the server must not empty the box, which by now holds something
  // else.
  await expect(box).toHaveValue('At gate 3')
  await button(page, 'Post').tap()
  await expect(first(page)).toContainText('At gate 3')
  // Counts both texts together: two posts, so neither was sent twice.
  await expect(posts(page).filter({ hasText: /At the coffee|At gate 3/ })).toHaveCount(2)
})

test('a comment whose answer goes with the network stands there once when that is back; on its way it is no draft', async ({
  page,
  context,
}) => {
  await startWork(page)
  await openGroup(page, 'Who is at the fair?')
  await first(page).getByRole('button', { name: 'Comments' }).tap()
  const comments = page.getByRole('dialog', { name: 'Comments' })
  const box = comments.getByPlaceholder('Write a comment...')
  const post = comments.getByRole('button', { name: 'Post' })
  await box.fill('At the coffee')
  await page.route(/MAKE_COMMENT/, async (route) => {
    await route.fetch()
    // Holds the failure back until the test has gone offline. Until then the comment is on its
    // way, which is the state the first message is about.
    await page.waitForFunction(() => !navigator.onLine)
    await route.abort()
  })
  await post.tap()
  // Closing now brings the warning that the comment may still arrive, not the question about a
  // draft.
  await comments.getByRole('button', { name: 'Close' }).tap()
  await expect(message(page)).toContainText('It may still arrive')
  await context.setOffline(true)
  await answer(page, 'Stay')
  await expect(message(page)).toContainText('it may have arrived already')
  await message(page).getByRole('button').tap()
  // Without a network a second attempt is turned down with a message, and it must not add a second
  // comment later.
  await post.tap()
  await expect(message(page)).toContainText('needs a network')
  await message(page).getByRole('button').tap()
  await context.setOffline(false)
  await expect(comments.getByText('At the coffee', { exact: true })).toHaveCount(1)
  // The text was not changed in the meantime, so it is cleared once the comment is known to have
  // arrived.
  await expect(box).toHaveValue('')
})

test('a tapped notification leads to its group with what is to be shared there, also through the sign-in', async ({ page }) => {
  await page.goto('/')
  // Once the sign-in is visible, the page has run its scripts and the function called below
  // exists.
  await expect(page.getByLabel('User Id')).toBeVisible()
  // The group comes first, then the ids and the names as JSON lists. The comma inside the only
  // file name would break a reader that splits at commas; one document is expected.
  const path = 'SOC.G17~DOC_IDS~["CARTON"]~FILE_NAMES~["crushed, corner.jpg"]'
  await page.evaluate(
    (given) => (window as unknown as { redirectApplicationClient(path: string): void }).redirectApplicationClient(given),
    path,
  )
  await signIn(page)
  // The notification may lead elsewhere than goToWork expects, so its failure is ignored here.
  // Whether the group was reached is decided by the next lines.
  await goToWork(page).catch(() => {})
  await expect(page.getByText('Cold store Århus').first()).toBeVisible()
  await expect(page.locator('.write .document')).toHaveCount(1)
  await field(page, 'Write a post').fill('See the corner')
  await button(page, 'Post').tap()
  await expect(first(page)).toContainText('See the corner')
  await expect(first(page).locator('.document')).toHaveCount(1)
})

test('a photo that is added while a post is on its way stays for the next one', async ({ page }) => {
  await startWork(page)
  await openGroup(page, 'Who is at the fair?')
  // Limited to the panel of the discussion, so that pictures elsewhere on the page are not
  // counted.
  const photos = page.locator('#soc-discussion-panel').getByRole('img', { name: 'PALLET.jpg' })
  await addPhoto(page)
  await field(page, 'Write a post').fill('At the coffee')
  // The function given to a Promise runs at once, so goOn already holds the real resolve when the
  // route is set. The empty one only gives the variable a first value.
  let goOn = (): void => {}
  const isAdded = new Promise<void>((resolve) => {
    goOn = resolve
  })
  await page.route(/action=Discussion/, async (route) => {
    // Keeps the post on its way for as long as the test wants, without relying on time.
    await isAdded
    await route.continue()
  })
  await button(page, 'Post').tap()
  await expect(button(page, 'Post')).toBeDisabled()
  await addPhoto(page, 'Add')
  // One photo belongs to the post that is being sent, the other was added since. After goOn the
  // first leaves with its post and the second stays.
  await expect(photos).toHaveCount(2)
  goOn()
  await expect(first(page)).toContainText('At the coffee')
  await expect(first(page).locator('.document')).toHaveCount(1)
  await expect(photos).toHaveCount(1)
})

test('while a silent server has a post, its writer goes on; he stays, or knows that it may still arrive', async ({ page }) => {
  await startWork(page)
  await openGroup(page, 'Who is at the fair?')
  // The request is neither answered nor refused, so the post stays on its way to the end of the
  // test.
  await letFail({ what: 'no answer', action: 'Discussion' }, page.request)
  await field(page, 'Write a post').fill('At the coffee')
  await button(page, 'Post').tap()
  await expect(button(page, 'Post')).toBeDisabled()
  // 'Contents' may be a button or plain text, and either will do.
  await page.getByRole('button', { name: 'Contents' }).or(page.getByText('Contents')).first().tap()
  await expect(page.getByText('Nobody has added photos or files yet.')).toBeVisible()
  await button(page, 'Back').tap()
  await expect(message(page)).toContainText('It may still arrive')
  await answer(page, 'Stay')
  await page.getByText('Posts', { exact: true }).tap()
  // The text must survive the change to the contents and back, as nobody knows yet whether it has
  // arrived.
  await expect(field(page, 'Write a post')).toHaveValue('At the coffee')
  await button(page, 'Back').tap()
  await answer(page, 'Leave')
  await expect(page.getByRole('heading', { name: 'My Groups' })).toBeVisible()
})

test('on a tablet what is half entered waits below groups, notifications and the inbox; the menu marks what is in sight', async ({
  page,
}) => {
  // Wide enough for the menu at the side, from which pages are opened on top of one another
  // without going back.
  await page.setViewportSize({ width: 1024, height: 768 })
  await startWork(page)
  const menu = page.locator('.side')
  for (const name of ['Explorer', 'Sales', 'Sales orders']) await menu.getByText(name, { exact: true }).tap()
  await button(page, 'New order').tap()
  // Left unfinished on purpose: it lies at the bottom of the stack and is looked for at the very
  // end.
  await enterInto(page, 'Customer', 'C1008')
  await menu.getByText('Workflow').tap()
  await expect(menu.getByRole('link', { name: 'Workflow' })).toHaveAttribute('aria-current', 'page')
  await menu.getByText('Social').tap()
  await menu.getByText('My Groups').tap()
  await expect(menu.getByRole('button', { name: 'My Groups' })).toHaveAttribute('aria-current', 'page')
  const path = 'SOC.G17~DOC_IDS~["CARTON"]~FILE_NAMES~["crushed, corner.jpg"]'
  // Opens a group on top of the list of groups, as a tapped notification would.
  await page.evaluate((given) => Reflect.get(globalThis, 'redirectApplicationClient')(given), path)
  await expect(page.locator('.write .document')).toHaveCount(1)
  await button(page, 'Back').tap()
  await answer(page, 'Drop changes')
  // The way back runs in the reverse order of opening: group, 'My Groups', 'Workflow', and then
  // the order with its customer. The group asks first, because its document has not been posted.
  for (const title of ['My Groups', 'Workflow']) {
    await expect(page.getByRole('heading', { name: title })).toBeVisible()
    await button(page, 'Back').tap()
  }
  await expect(field(page, 'Customer')).toHaveValue('C1008')
})

test('everybody in a group is called to a meeting for now, and to one for tomorrow', async ({ page }) => {
  await startWork(page)
  await openGroup(page, 'Who is at the fair?')
  await button(page, 'Meeting').tap()
  await page.getByText('Start Now').tap()
  await expect(message(page)).toContainText('invited')
  await message(page).getByRole('button').tap()
  await button(page, 'Meeting').tap()
  await page.getByText('Schedule for later').tap()
  await field(page, 'Subject').fill('Stand & badges')
  // 86 400 000 milliseconds are 24 hours, written in the form that the field takes, such as
  // 24-Dec-2027.
  await enterInto(page, 'Date', writeDate(new Date(Date.now() + 86_400_000), 'dd-MMM-yyyy'))
  // Once without and once with a leading zero; both ways must be accepted.
  await enterInto(page, 'Start time', '9:00')
  await enterInto(page, 'End time', '09:30')
  await button(page, 'Schedule').tap()
  await expect(message(page)).toContainText('invited')
  const { meetings } = await arrivals(page.request)
  // The first title is not typed by anybody, and the second has to arrive with its & unchanged.
  // Three participants are expected each time, though none was chosen here.
  expect(meetings.map(({ descr, participant }) => [descr, participant.length])).toEqual([
    ['Meeting Now', 3],
    ['Stand & badges', 3],
  ])
})

test('notifications are read without a network and cleared with one', async ({ page, context }) => {
  await startWork(page)
  await followMenus(page, 'Explorer', 'Notifications')
  // The colon keeps 'Clear All' out of the count, so there is one match for each notification.
  const clear = page.getByRole('button', { name: /^Clear: / })
  await expect(clear).toHaveCount(3)
  await button(page, 'Back').tap()
  await context.setOffline(true)
  // They were opened once with a network, so the phone can show them again without one.
  await page.getByText('Notifications', { exact: true }).tap()
  await expect(clear).toHaveCount(3)
  await context.setOffline(false)
  await button(page, 'Clear All').tap()
  await expect(page.getByText('No notification')).toBeVisible()
})

for (const place of ['tablet', 'browser'] as const)
  test(`on a ${place} the posts of a group are turned over page by page`, async ({ page }) => {
    await page.setViewportSize({ width: 1024, height: 768 })
    // The route has to be in place before startWork loads the page.
    if (place === 'browser')
      await page.route(/:\d+\/$/, async (route) => {
        const response = await route.fetch()
        // Keeps the tag, held in $1, and replaces only the word behind it with BROWSER, so that
        // the client starts as it would in a browser. The route fits only addresses that end with
        // the port and a slash, which leaves other requests alone.
        const body = (await response.text()).replace(/(id="callerInterface"[^>]*>)\w+/, '$1BROWSER')
        await route.fulfill({ response, body })
      })
    await startWork(page)
    await openGroup(page, 'Cold store Århus')
    // Here a page holds exactly 10 posts, and more come by turning the page, not by scrolling.
    await expect(posts(page)).toHaveCount(10)
    await expect(page.getByText('Page 1 of 30')).toBeVisible()
    await button(page, 'Last').tap()
    await expect(page.getByText('Page 30 of 30')).toBeVisible()
    await button(page, 'First').tap()
    // The tablet has its box above the posts, and its test ends here. In the browser a post is
    // written in a form of its own, opened with 'New' and sent with 'Finish'.
    if (place === 'tablet') return expect(field(page, 'Write a post')).toBeVisible()
    await button(page, 'New').tap()
    await field(page, 'Write a post').fill('From the office')
    await button(page, 'Finish').tap()
    await button(page, 'Close').tap()
    await expect(first(page)).toContainText('From the office')
  })
