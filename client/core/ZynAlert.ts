/** Messages and questions, one at a time, each awaited. */
export const ZynAlert = {
  async showAlert(_message: string, _title?: string): Promise<void> {
    throw new Error('ZynAlert is not there yet')
  },
  async confirm(_question: string, _yes?: string, _no?: string): Promise<boolean> {
    throw new Error('ZynAlert is not there yet')
  },
}
