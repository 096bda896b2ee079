/**
 * Types the command from `build.mjs` for TypeScript files that import it.
 */
export const buildCommand: string
