/*
 * Runs `showServerPage` in a real browser, with blob addresses standing for the server's answers:
 * first a refusal in XML, then a page. The refusal has to appear as an alert with its description,
 * and trying again has to replace it.
 */
import { expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { openStartPage } from '../../../tools/openStartPage.ts'
import { showServerPage } from './serverFrame.ts'

const address = (text: string, type: string): string => URL.createObjectURL(new Blob([text], { type }))

test('what the server refuses to a frame is told in words, and its user can try again', async () => {
  openStartPage()
  const refusal =
    '<Root><Errors><error id="VTMON" type="E"><message>Closed</message><description>The month is closed</description></error></Errors></Root>'
  const answers = [address(refusal, 'text/xml'), address('<!doctype html><h1>October</h1>', 'text/html')]
  const place = document.createElement('div')
  document.body.append(place)
  // Each try calls `draw` again, and `shift` hands it the next answer, so the second frame gets
  // the page.
  const draw = (): HTMLIFrameElement => Object.assign(document.createElement('iframe'), { src: answers.shift() })
  await showServerPage(place, { draw, until: new AbortController().signal })
  await expect.element(page.getByRole('alert')).toHaveTextContent('The month is closed')
  await page.getByRole('button', { name: 'Try again' }).click()
  await expect.poll(() => place.querySelector('iframe')?.contentDocument?.body.textContent).toBe('October')
  expect(page.getByRole('alert').elements()).toEqual([])
})
