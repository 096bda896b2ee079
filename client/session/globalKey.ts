import { ZynStorage } from '../core/storage/ZynStorage.ts'

/** A key that holds for the device, whoever works with it and at which site: it is read before there is either. */
export function globalKey(key: string): string {
  ZynStorage.addGlobalKey(key)
  return key
}
