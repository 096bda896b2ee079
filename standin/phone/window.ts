interface Phone {
  answers: Record<string, unknown>
  exec: unknown
}

/** The phone under its own name, for tests, and where the client looks for a phone. */
export function putOnPage<Played extends Phone>(phone: Played): Played {
  const given = (window as unknown as { standinPhone?: Partial<Phone> }).standinPhone
  Object.assign(phone.answers, given?.answers)
  return Object.assign(window, { standinPhone: phone, phoneBridge: { exec: phone.exec } }).standinPhone
}
