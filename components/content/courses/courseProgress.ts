import type { CourseContents, Video } from '../../../wire/fieldForce/courses.ts'

/** Players stop a little before the end that the server knows. */
const tolerance = 1000

export const isSeen = ({ watched, time: { total } }: Video): boolean => watched > 0 && watched >= total - tolerance

/** All films were seen, and the answers sent. */
export const isComplete = ({ videoList, questionList, isAnswered }: CourseContents): boolean =>
  videoList.every(isSeen) && (isAnswered || !questionList.length)
