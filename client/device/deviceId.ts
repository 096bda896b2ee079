/** The id under which the server knows this device ("DEVICEID"). */
export async function fetchDeviceId(): Promise<string> {
  throw new Error('The device id is not there yet')
}
