import { readXml, textOf } from '../../kit/xml.ts'

const isSame = (one: string, other: string): boolean => one.toLowerCase() === other.toLowerCase()

/** What a process says of an action that its user may take; the last where several have the same type. */
export function getProcessActionNode(actionType: string, processXml: string): Element | null {
  const root = readXml(processXml)
  const process = root?.nodeName === 'PROCESS_DET' ? root : root?.getElementsByTagName('PROCESS_DET')[0]
  const actions = [...(process?.children ?? [])].filter(({ nodeName }) => isSame(nodeName, 'ACTION'))
  return actions.findLast((action) => isSame(textOf(action, 'ACTION_TYPE'), actionType)) ?? null
}

/** The remarks among which he can choose, so that he needn't type them. */
export const predefinedRemarks = (action: Element | null): string[] =>
  [...(action?.getElementsByTagName('REASON_DET') ?? [])].map((reason) => textOf(reason, 'DESCR'))
