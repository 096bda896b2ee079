/*
 * Times the opening of a long survey from the tap on its row until its last question has been
 * painted. One opening beforehand fetches the survey, so the runs that count find it on the phone.
 * Each run ends back in the list, where the next one looks for the same row.
 */
import { median } from '../tools/median.mjs'
import { signIn } from './feed1000.mjs'

export const name = 'From the tap on a survey of 100 questions that is on the phone to its questions'
export const unit = 'ms'
export const limit = 350

const runs = 7

export async function measure(newPage) {
  const page = await newPage()
  await signIn(page)
  await page.evaluate(() => openTransactionClient('', 'emp_survey', 'S', 'Surveys'))
  await openOnce(page) // fetches it
  const times = []
  while (times.length < runs) times.push(await openOnce(page))
  return median(times)
}

async function openOnce(page) {
  const time = await page.getByText('Customer satisfaction').evaluate(async (row) => {
    await new Promise(requestIdleCallback) // the list is done
    const start = performance.now()
    row.click()
    const frame = () => new Promise(requestAnimationFrame)
    // Looks once a frame for the last slider, so the result is only as fine as the frame rate.
    while (!document.querySelector('#slider100')) await frame()
    // Runs once the frame has been painted.
    await new Promise((painted) => setTimeout(painted))
    return performance.now() - start
  })
  await page.getByRole('button', { name: 'Back' }).tap()
  return time
}
