import { askPhone } from './bridge.ts'

/** What a viewer of the phone has noted while its user looked at a file: JSON, under the name that it was given with the file. */
export const readUsageLog = async (name: string): Promise<string> =>
  String((await askPhone('ManageAttachementsLog', 'getLog', [name])) ?? '')
