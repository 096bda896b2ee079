import { writeDate } from './dates.ts'

/** A title as the name of a file: phones allow no signs there such as those in "Returns: 01/2027". */
export const plainName = (title: string): string => title.replace(/[\\/:*?"<>|]/g, '-')

/** Of a file that is made anew each time. A phone puts it in the place of an older one of its name: the time tells them apart. */
export const datedName = (title: string, ending: string): string => `${title} ${writeDate(new Date(), 'yyyy-MM-dd HH.mm.ss')}.${ending}`
