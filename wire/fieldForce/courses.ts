import { type JsonObject, objectsIn, textIn } from '../../kit/texts/jsonValues.ts'
import { isYes } from '../flags.ts'
import { fieldForceChange, fieldForceExchange } from './servlet.ts'

/** As dashboards have its row. */
export interface Course {
  courseId: string
  courseName: string
  /** A path on the server. */
  imagePath: string
  /** How much of its films was watched, in percent; 100 once it is complete. */
  fullVideoAccesPos: number
  /** "O" open, "C" begun, "T" offered to everybody. */
  group: 'O' | 'C' | 'T'
}

/** A film of a course. */
export interface Video {
  docId: string
  docName: string
  fileType: string
  imagePath: string
  /** In milliseconds. */
  time: { total: number }
  /** Up to where it was watched, in milliseconds. */
  watched: number
  /** Its place in the playlist, once it was chosen there. */
  index?: number
}

export interface Question {
  quesId: string
  question: string
  /** "0" one answer, "1" several. */
  answType: '0' | '1'
  answMetadata: readonly { ANSW_TEXT: string }[]
  /** The chosen text; of several a JSON list, or "NA". Empty before anybody has answered. */
  testData: string
}

export interface CourseContents {
  videoList: Video[]
  /** What the questions are about. */
  categoryDesc: string
  questionList: Question[]
  /** The server has the answers already. */
  isAnswered: boolean
}

export const readCourses = (rows: unknown): Course[] =>
  objectsIn(rows)
    .map(
      ({ courseId, courseName, imagePath, fullVideoAccesPos, group }): Course => ({
        courseId: textIn(courseId),
        courseName: textIn(courseName),
        imagePath: textIn(imagePath),
        fullVideoAccesPos: Number(fullVideoAccesPos) || 0,
        group: group === 'C' || group === 'T' ? group : 'O',
      }),
    )
    .filter(({ courseId }) => courseId)

const readVideo = ({ docId, docName, fileType, imagePath, time, watched }: JsonObject): Video => ({
  docId: textIn(docId),
  docName: textIn(docName),
  fileType: textIn(fileType),
  imagePath: textIn(imagePath),
  time: { total: Number((time as { total?: unknown } | undefined)?.total) || 0 },
  watched: Number(watched) || 0,
})

const readQuestion = ({ quesId, question, answType, answMetadata, testData }: JsonObject): Question => ({
  quesId: textIn(quesId),
  question: textIn(question),
  answType: textIn(answType) === '1' ? '1' : '0',
  testData: textIn(testData),
  answMetadata: objectsIn(answMetadata).map(({ ANSW_TEXT }) => ({ ANSW_TEXT: textIn(ANSW_TEXT) })),
})

export const readCourseContents = (reply: JsonObject): CourseContents => {
  const { videoList, categoryDesc, questionList, isAnswered } = reply
  if (!videoList && !questionList) throw new Error('No course.')
  return {
    videoList: objectsIn(videoList).map(readVideo),
    questionList: objectsIn(questionList).map(readQuestion),
    categoryDesc: textIn(categoryDesc),
    isAnswered: isYes(textIn(isAnswered)),
  }
}

export const courseContents = fieldForceExchange<{ courseId: string }, CourseContents>('CourseServlet', 'GET_COURSE', readCourseContents)

/** Course -> its films -> up to where each was watched. */
export type Watched = Record<string, Record<string, number>>

export const saveWatched = fieldForceChange<{ watched: Watched }>('CourseServlet', 'SAVE_WATCHED')
export const saveAnswers = fieldForceChange<{ courseId: string; questionList: readonly Question[] }>('CourseServlet', 'SAVE_ANSWERS')
