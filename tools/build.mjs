/**
 * How the client is built by whoever serves it next. Vite refuses a second build of the same checkout while one runs; those that
 * have each a folder of their own (`OUT`) don't disturb each other.
 */
export const buildCommand = `npx vite build --logLevel warn${process.env.OUT ? ' --bypass-lock' : ''}`
