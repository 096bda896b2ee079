import type { Exchange } from '../exchange.ts'

/** With whom the user has made his visits. Forms choose from it, also without a network. */
export const visitedWith: Exchange<{ user: string; employee: string; position: string }, string> = {
  needs: 'proof',
  method: 'POST',
  path: '/vetra/RIAWizardHandlerServlet',
  body: 'form',
  parameters: ({ user, employee, position }) => ({
    ACTION: 'GET_VISITED_WITH',
    USER_ID: user,
    EMP_CODE: employee,
    CURRENT_GEO_POS: position,
  }),
  // Its layout is that of the forms. Whatever it is, words in its place are no list.
  read(text) {
    if (!/^\s*(?:[<{[]|$)/.test(text)) throw new Error('No list of colleagues.')
    return text
  },
}
