/*
 * Serves courses made of films and questions, and keeps how far each user has come. The courses
 * themselves are fixed; positions and answers are kept with the visitor under the user's code.
 * Every reply is worked out anew from both, so saving needs only to change that progress. The list
 * for dashboards is derived from the same contents that a single course shows.
 */
import { documentPath } from '../../../wire/documents/documentPath.ts'
import type { Course, CourseContents, Question, Video, Watched } from '../../../wire/fieldForce/courses.ts'
import { writeListJson } from '../../../wire/jsonReply.ts'
import { done, type SessionAnswers } from '../answers.ts'
import { errorReply } from '../errors.ts'
import { company } from '../readCompany.ts'
import type { Session, Visitor } from '../visitors.ts'
import type { OwnCourse } from './coursesData.ts'
import type { CourseState } from './FieldForceState.ts'
import { fieldForceServlet, hasSome } from './fieldForce.ts'

const { courses: offered = [] } = company.fieldForce
const picturePath = (id = ''): string => (id ? documentPath(id, 'jpg') : '')

function progressOf({ fieldForce }: Visitor, { user }: Session): CourseState {
  const known = fieldForce.courses.get(user.code) ?? { watched: {}, answers: new Map() }
  // Stored even when new, so that callers can change the result in place and find it again at the
  // next request.
  fieldForce.courses.set(user.code, known)
  return known
}

function contentsOf(visitor: Visitor, session: Session, course: OwnCourse): CourseContents {
  const { code, films = [], about = '', questions = [], picture, isDone = false } = course
  const { watched, answers } = progressOf(visitor, session)
  const known = answers.get(code)
  return {
    videoList: films.map(({ document, title, length, watched: before = 0 }): Video => {
      const total = length * 1000
      // Lengths are given in seconds, but positions count in milliseconds. A film of 120 seconds
      // watched to 30 before and to 45,000 since gives 45,000; in a completed course it gives
      // 120,000.
      const seen = Math.max(watched[code]?.[document] ?? 0, isDone ? total : before * 1000)
      return { docId: document, docName: title, fileType: 'webm', imagePath: picturePath(picture), time: { total }, watched: seen }
    }),
    categoryDesc: about,
    questionList: questions.map(({ ask, buttons, boxes = [] }, place): Question => {
      const texts = (buttons ?? boxes).map((text) => ({ ANSW_TEXT: text }))
      const type = buttons ? '0' : '1'
      // Answers are found again by place, not by id, so the saved list must keep the order of the
      // questions.
      return { quesId: String(place + 1), question: ask, answType: type, answMetadata: texts, testData: known?.[place]?.testData ?? '' }
    }),
    isAnswered: isDone || known !== undefined,
  }
}

/** A course without its answers is never complete. */
function rowOf(visitor: Visitor, session: Session, course: OwnCourse): Course {
  const { videoList, questionList, isAnswered } = contentsOf(visitor, session, course)
  const sum = (values: number[]): number => values.reduce((all, one) => all + one, 0)
  const total = sum(videoList.map(({ time }) => time.total))
  // Each film counts by its length, and a position beyond its end counts as the end. A course
  // without films stays at 0 instead of dividing by zero.
  const part = total ? (sum(videoList.map(({ watched, time }) => Math.min(watched, time.total))) / total) * 100 : 0
  // Films of 60 and 40 seconds, both watched through, make 100, but 99 while questions are open.
  const percent = questionList.length && !isAnswered ? Math.min(part, 99) : part
  const isBegun = percent > 0 && percent < 100
  return {
    courseId: course.code,
    courseName: course.name,
    imagePath: picturePath(course.picture),
    fullVideoAccesPos: Math.round(percent),
    group: isBegun ? 'C' : course.isForAll ? 'T' : 'O',
  }
}

export const courses: SessionAnswers = {
  /** For dashboards. */
  CourseServlet: ({ visitor }, session) => writeListJson(hasSome(session) ? offered.map((course) => rowOf(visitor, session, course)) : []),
  ...fieldForceServlet('CourseServlet', {
    GET_COURSE({ visitor }, session, { courseId }: { courseId: string }) {
      const course = offered.find(({ code }) => code === courseId)
      return course ? contentsOf(visitor, session, course) : errorReply.named('E', 'There is no such course any more.')
    },
    SAVE_WATCHED({ visitor }, session, { watched }: { watched: Watched }) {
      const known = progressOf(visitor, session).watched
      for (const [course, films] of Object.entries(watched)) {
        known[course] ??= {}
        // Going back in a film never lowers what is known: 30,000 sent after 45,000 leaves 45,000.
        for (const [film, position] of Object.entries(films)) known[course][film] = Math.max(known[course][film] ?? 0, position)
      }
      return done
    },
    SAVE_ANSWERS({ visitor }, session, { courseId, questionList }: { courseId: string; questionList: Question[] }) {
      // Replaces all earlier answers to the course. Even an empty list counts as answered from
      // then on.
      progressOf(visitor, session).answers.set(courseId, questionList)
      return done
    },
  }),
}
