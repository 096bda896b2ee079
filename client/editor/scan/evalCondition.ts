import type { ScanCondition } from '../../../wire/details/scanMetadata.ts'
import { ZynAlert } from '../../core/frame/popups/ZynAlert.ts'

/** "(1,X,3,2)" says where a step leads; every other condition says whether it is asked. */
export const isBranch = ({ text }: ScanCondition): boolean => /^\s*\(\s*\d+\s*,/.test(text)

/** The index of the step after a branch: "(1,X,3,2)" leads to the third one when the first character is an X, else to the second. */
export function evalCondition(scanned: string, condition: string): number {
  const inside = condition.slice(condition.indexOf('(') + 1, condition.lastIndexOf(')'))
  const [position, character = '', equal, other] = inside.split(',').map((part) => part.trim())
  const isEqual = scanned.charAt(Number(position) - 1).toLowerCase() === character.toLowerCase()
  const step = Number((isEqual ? equal : other) || Number.NaN)
  if (Number.isInteger(step)) return step - 1
  void ZynAlert.showAlert(`ScanInput -> evalCondition :: Invalid Left Condition in SubString [${condition}]`)
  return 0
}
