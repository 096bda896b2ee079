interface Results {
  DATA_URL: string
  TEXT: string
  ARRAY_BUFFER: ArrayBuffer
  BINARY_STRING: string
}

const methods = {
  DATA_URL: 'readAsDataURL',
  TEXT: 'readAsText',
  ARRAY_BUFFER: 'readAsArrayBuffer',
  BINARY_STRING: 'readAsBinaryString',
} as const

/** The content of a file in the form that its reader needs. */
export const readFile = <Mode extends keyof Results>(file: Blob, mode: Mode): Promise<Results[Mode]> =>
  new Promise((done, failed) => {
    const reader = new FileReader()
    reader.onload = () => done(reader.result as Results[Mode])
    reader.onerror = () => failed(reader.error)
    reader[methods[mode]](file)
  })
