/** The client tells of a file that is being uploaded while its user goes on working. */
export const uploadStatus = async (status: string): Promise<void> => (await import('./uploads/showUpload.ts')).showUpload(status)
