import { callPhone } from './bridge.ts'

/** Lets other devices find this one by Bluetooth, or not. The answer names those that it is paired with. */
export const updateToggleValue = async (value: 'Yes' | 'No'): Promise<string> =>
  String((await callPhone('CheckAdvertise', 'updateToggleValue', [value])) ?? '')
