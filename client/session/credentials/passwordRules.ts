/** What the client has to say against a new password, in English, which page scripts speak. The server has the last word. */
export const objections = {
  mismatch: 'New Password and Confirm Password do not match',
  saysPassword: 'The word password cannot be used as password, select another password',
  tooShort: 'Minimum password length is {} characters !',
  tooSimple: 'Password must contains atleast one Uppercase character, Lowercase character and a Digit !',
}

/** Letters from A to Z only: the server counts no others. */
export const checkContents = (text: string): boolean => [/[A-Z]/, /[a-z]/, /[0-9]/].every((kind) => kind.test(text))

/** The first objection to a password that was typed twice. Blanks at its ends are part of it, but make it no better. */
export function objectionTo(password: string, repeated: string, minLength: string | number): keyof typeof objections | undefined {
  const text = password.trim()
  if (password !== repeated) return 'mismatch'
  if (text.toLowerCase().includes('password')) return 'saysPassword'
  if (text.length < Number.parseInt(String(minLength), 10)) return 'tooShort'
  return checkContents(text) ? undefined : 'tooSimple'
}
