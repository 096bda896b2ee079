/** The ids of photos on the phone, by the name under which their field has them, while the page lives. */
export const takenPhotos = new Map<string, string>()
