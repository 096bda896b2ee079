import { speechRecognition } from '../phone/speech.ts'
import { dataModels } from './dataModels.ts'
import { documentForms } from './documentForms.ts'
import { documents } from './documents.ts'
import { exportToFile } from './exportToFile.ts'
import { openings } from './openings.ts'
import { phoneState } from './phoneState.ts'
import { groupArray, groupArrayMain, SORT } from './rows.ts'
import { searchMenu } from './searchMenu.ts'
import { tiles } from './tiles.ts'

/** Takes a class from all elements that have it, if the page has an element with this id. */
function removeClass(id: string, className: string): void {
  if (!document.getElementById(id)) console.error('Error in removeClass')
  else for (const element of document.querySelectorAll(`.${CSS.escape(className)}`)) element.classList.remove(className)
}

/** What components and their pages ask of the client, once somebody has signed in. Some of it answers at once, so it can't load when it is called. */
export const componentServices = {
  ...dataModels,
  ...documents,
  ...documentForms,
  ...phoneState,
  ...tiles,
  ...openings,
  ...searchMenu,
  speechRecognition,
  exportToFile,
  groupArray,
  groupArrayMain,
  SORT,
  removeClass,
  deactivateDevice: (): void => console.log('deactivateDevice'),
}
