/** What the start of the client looks for, to know whether there is anything to do. */

/** The ids of all contents that the phone has, each followed by ":". */
export const contentsKey = 'DownloadFiles'
/** What the server hasn't heard yet of contents that were shown. */
export const usageKey = 'CONTENTS_SHOWN'
