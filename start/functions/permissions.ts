import { type Permission, requestPermissions } from '../../bridges/phone/permissions.ts'

const names = [
  ...['ACCESS_FINE_LOCATION', 'ACCESS_COARSE_LOCATION', 'READ_EXTERNAL_STORAGE', 'WRITE_EXTERNAL_STORAGE', 'CAMERA'],
  ...['READ_PHONE_STATE', 'GET_ACCOUNTS', 'READ_CALENDAR', 'WRITE_CALENDAR', 'READ_CONTACTS', 'WRITE_CONTACTS'],
]

const lines: Record<Permission, (name: string) => string> = {
  GRANTED: (name) => `Permission granted to use ${name}`,
  NOT_REQUESTED: (name) => `Permission to use ${name} has not been requested yet`,
  DENIED_ONCE: (name) => `Permission denied to use ${name} - ask again?`,
  DENIED_ALWAYS: (name) => `Permission permanently denied to use ${name} - guess we won't be using it then!`,
}

/** Asks for all that the client may come to need; what was denied is asked for again where it is needed. */
export async function Permissions(): Promise<void> {
  try {
    for (const [name, state] of Object.entries(await requestPermissions(names))) console.log(lines[state](name))
  } catch (error) {
    console.log(`The following error occurred: ${error}`)
  }
}
