/** What a lookup calls a column: "item__unit_code" is "Item Unit Code". */
export const getDisplayLabelForPophelp = (column: string): string =>
  column
    .split('_')
    .filter(Boolean)
    .map((word) => word[0]!.toUpperCase() + word.slice(1))
    .join(' ')
