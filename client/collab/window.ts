import { offer } from '../../kit/window.ts'

/** The document that was sent by Bluetooth last, and how the native side has it sent again when the link was lost. */
export const btle = {
  globalVal: {} as { /** Its id. */ DI?: string /** Its name. */; FN?: string /** Its type. */; FT?: string },
  reconnect: (): void => {},
}

offer({ btle }, { scriptsOnly: true })
