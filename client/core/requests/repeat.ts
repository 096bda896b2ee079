import type { Answer } from './ask.ts'

/** Takes a step until it has a reply, or until `mayRepeat` says that its user gives up. Whoever was signed out isn't asked. */
export async function repeat<Reply>(
  step: () => Promise<Answer<Reply>>,
  mayRepeat: (answer: Extract<Answer<Reply>, { message: string }>) => Promise<boolean>,
): Promise<Reply | undefined> {
  for (;;) {
    const answer = await step()
    if (answer.kind === 'reply') return answer.reply
    if (!('message' in answer) || !(await mayRepeat(answer))) return undefined
  }
}
