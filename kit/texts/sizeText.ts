const unit = 1024
/** No needless zeros: "1.5", "2". */
const rounded = (value: number): string => String(Math.round(value * 100) / 100)

/** How large a file is, for its user: "1.5 KB", "2 MB". */
export function sizeText(bytes: number): string {
  const kilobytes = bytes / unit
  return kilobytes > unit ? `${rounded(kilobytes / unit)}\u00a0MB` : `${rounded(kilobytes)}\u00a0KB`
}
