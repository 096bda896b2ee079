/** Signs of "yes" and "no" in the server's flags. What is empty or missing says neither. */
export const isYes = (flag: string): boolean => /^(?:1|y|yes|true)$/i.test(flag.trim())
export const isNo = (flag: string): boolean => /^(?:0|n|no|false)$/i.test(flag.trim())
