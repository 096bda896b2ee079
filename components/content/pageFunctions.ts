import { oneByOne } from '../../kit/oneByOne.ts'

const inTurn = oneByOne()

/** The client tells of a file that is being uploaded while its user goes on working. */
export const uploadStatus = (status: string): Promise<void> =>
  inTurn(async () => (await import('./uploads/showUpload.ts')).showUpload(status))
