const entities: Record<string, string> = { '&': '&amp;', '<': '&lt;', '>': '&gt;', '"': '&quot;', "'": '&#39;' }
/** A value as text within markup. */
export const escapeMarkup = (value: string): string => value.replace(/[&<>"']/g, (sign) => entities[sign]!)

const marks = { '{x}': /\{([^{}]*)\}/g, '{{x}}': /\{\{([^{}]*)\}\}/g, '<x>': /<([^<>]*)>/g }

/** Puts values in place of a template's fields; one without a value stays as it is. What a value holds is no field itself. */
export const fillTemplate = (template: string, mark: keyof typeof marks, value: (field: string) => string | undefined): string =>
  template.replace(marks[mark], (whole, field: string) => value(field) ?? whole)
