/** "iPhone", "iPad", "Mobile", "Tablet" or "Other", from what the web view says of itself. */
export function deviceName(): string {
  throw new Error('platform is not there yet')
}

/** The device as login requests name it: "Android Tablet". */
export function getDeviceName(): string {
  throw new Error('platform is not there yet')
}

/** What the phone reports: platform, model, version -> platform, device type and version band of the session. */
export function setPlatFormInformation(_platform: string, _model: string, _version: string): void {
  throw new Error('platform is not there yet')
}
