/** Whether the server knows who is signed in here. `turned away`: not any more, and the user stands before the login screen. */
export type Standing = 'known' | 'no answer' | 'turned away'

let enter: (() => Promise<Standing>) | undefined

/** Has `work` asked before each request, for a user who has come in without a network. */
export const enterServerBy = (work: () => Promise<Standing>): void => {
  enter = work
}

export const enterServer = async (): Promise<Standing> => enter?.() ?? 'known'
