const oneMail = /^[^\s@,;]+@[^\s@,;]+\.[^\s@.,;]+$/

const readers: Record<string, (value: string) => string> = {
  // Codes with "*" and "#" would change the phone's own settings.
  '[phone]': (value) => (/\d/.test(value) ? `tel:${value.replace(/[^\d+]/g, '')}` : ''),
  '[email]'(value) {
    const mails = value.split(/[,;]/).flatMap((one) => one.trim() || [])
    const write = (mail: string): string => mail.split('@').map(encodeURIComponent).join('@')
    return mails.length && mails.every((one) => oneMail.test(one)) ? `mailto:${mails.map(write).join(',')}` : ''
  },
  '[weburl]': (value) => value && (/^https?:/i.test(value) ? value : `https://${value}`),
}

export const isContact = ({ format }: { format: string }): boolean => Object.hasOwn(readers, format)

/** Where a phone number, a mail address or that of a page leads; empty when it leads nowhere. */
export const contactAddress = ({ format }: { format: string }, value: string): string => readers[format]?.(value.trim()) ?? ''
