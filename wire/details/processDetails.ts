import { isSameName } from '../../kit/texts/isSameName.ts'
import { elementOf, elementsOf, readXml, textOf, writeXml } from '../../kit/texts/xml.ts'

/** What a process says of an action that its user may take; the last where several have the same type. */
export function getProcessActionNode(actionType: string, processXml: string): Element | null {
  const process = elementOf(readXml(processXml), 'PROCESS_DET')
  return process ? findAction(actionType, process) : null
}

/** The same, of a process that stands in a reply. */
export function findAction(actionType: string, process: Element): Element | null {
  const actions = [...process.children].filter(({ nodeName }) => isSameName(nodeName, 'ACTION'))
  return actions.findLast((action) => isSameName(textOf(action, 'ACTION_TYPE'), actionType)) ?? null
}

/** The remarks among which he can choose, so that he needn't type them. */
export const predefinedRemarks = (action: Element | null): string[] =>
  elementsOf(action ?? undefined, 'REASON_DET').map((reason) => textOf(reason, 'DESCR'))

/** How a server says which actions its user may take, each by its type with the remarks to choose from. */
export const writeProcess = (actions: Partial<Record<string, readonly string[]>>): string =>
  writeXml(
    'PROCESS_DET',
    Object.entries(actions)
      .map(([type, remarks = []]) => {
        const reasons = remarks.map((remark) => writeXml('REASON_DET', { DESCR: remark }))
        return writeXml('ACTION', writeXml('ACTION_TYPE', type) + reasons.join(''))
      })
      .join(''),
  )
