/** Addresses of pictures that lie on the device, or can be loaded; empty when there is none. */
export async function clientLogo(): Promise<string> {
  throw new Error('Images are not there yet')
}

/** The server's picture of an application, by its code. */
export async function applicationIcon(_code: string): Promise<string> {
  throw new Error('Images are not there yet')
}

export async function downloadUserImage(): Promise<string> {
  throw new Error('Images are not there yet')
}
