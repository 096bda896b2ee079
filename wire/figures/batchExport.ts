import type { Change, Exchange } from '../exchange.ts'

const path = '/vetra/QCBatchExportPDFServlet'

/** A chart as a picture, under the name by which the PDF of its page asks for it. */
export const saveChartPicture: Exchange<{ name: string; picture: Blob }, void> = {
  needs: 'answer',
  changes: 'once',
  method: 'POST',
  path,
  body: 'none',
  content: ({ picture }) => picture,
  parameters: ({ name }) => ({ imgName: name }),
  read: () => undefined,
}

const remark =
  "The left side of the graph contains the month of completion of the manufacturing process of the batches and the laboratory status, green contains the number of the batches that were released by the lab., the red contains the number of batches that weren't yet released, Yellow contains the number of batches that have finished the production and the samples didn't yet reached the lab.The right side of the graph contains the estimated week of release of the red batches that appear in the left side of the graph."

/** One PDF of all pictures that a page has saved. */
export const exportCharts: Change<{ user: string; subject: string; pictures: readonly string[] }, void> = {
  needs: 'answer',
  changes: true,
  method: 'POST',
  path,
  body: 'none',
  parameters: ({ user, subject, pictures }) => ({
    userID: user,
    remark,
    rptTitle: `${subject}-Manufactured and Released Batches for `,
    imgNameList: pictures.join(','),
  }),
  read: () => undefined,
}
