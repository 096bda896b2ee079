/*
 * Checks that the option told to links and the one seen in the box stay the same as figures and
 * persons change. Both are written into one list, so their order is tested, too.
 */
import { afterEach, expect, test } from 'vitest'
import { UserInfoComponent } from './UserInfoComponent.ts'

afterEach(() => document.body.replaceChildren())

test('links get the option that the box shows: from the start, after new figures, and for the next person', async () => {
  const options = ['YEAR', 'MONTH', 'DAY'].map((id) => ({ id, value: id }))
  const element = new UserInfoComponent()
  const told: unknown[] = []
  element.addEventListener('onRowSelect', ({ detail }: CustomEventInit<{ id: string }>) => told.push(detail?.id))
  document.body.append(element)
  const show = async (userId: string, given = options): Promise<void> => {
    element.dashboardData = { data: { picture: { userId }, options: given } }
    await element.updateComplete
    told.push(element.querySelector('select')!.value)
  }
  await show('ANN')
  const box = element.querySelector('select')!
  // Setting the index by script fires no change event, so the next line sends it by hand.
  box.selectedIndex = 1
  box.dispatchEvent(new Event('change'))
  await show('ANN', options.slice(1))
  // DAY now stands first while MONTH is still on offer, so DAY can come only from dropping ANN's
  // choice.
  await show('BOB', options.slice(1).reverse())
  // ANN's first figures give YEAR twice, the event and then the box. The choice tells MONTH, and
  // her new figures give MONTH twice. BOB gets DAY twice.
  expect(told).toEqual(['YEAR', 'YEAR', 'MONTH', 'MONTH', 'MONTH', 'DAY', 'DAY'])
})
