import type { Exchange } from '../exchange.ts'
import { type ObjectDetailsReply, readObjectDetails } from './objectDetails.ts'

/** What an editor must know before it draws: the object's details again, this time with the buttons of its forms. */
export const objectForms: Exchange<{ object: string }, ObjectDetailsReply> = {
  needs: 'proof',
  method: 'GET',
  path: '/vetra/RIAWizardHandlerServlet',
  parameters: ({ object }, { common }) => ({
    OBJ_NAME: object,
    ACTION: 'OBJ_FORMS_DET_N_BUTTON_INFO',
    FORM_NO: '1',
    dummyInt: String(Math.random()),
    ...common,
  }),
  read(text) {
    const details = readObjectDetails(text)
    // Kept on the device, it would close the object to its user for good.
    if (!details.forms.length) throw new Error('An object without forms.')
    return details
  },
}
