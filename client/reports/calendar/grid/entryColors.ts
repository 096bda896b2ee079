/** The colours that the server names. Where it names none, or one of its user's own, an entry is blue. */
const colors: Record<string, string> = {
  BLUE: '#1BADF8',
  RED: '#f44336',
  PINK: '#ff548b',
  PURPLE: '#7A367A',
  DARK_PURPLE: '#5229A3',
  STEELE_BLUE: '#29527A',
  LIGHT_BLUE: '#1B887A',
  TEAL: '#28754E',
  LIGHT_TEAL: '#4A716C',
  GREEN: '#4dd500',
  LIGHT_GREEN: '#528800',
  YELLOW_GREEN: '#88880E',
  YELLOW: '#FFCC00',
  ORANGE: '#f99400',
  RED_ORANGE: '#B1440E',
  LIGHT_BROWN: '#865A5A',
  LIGHT_PURPLE: '#705770',
  GREY: '#4E5D6C',
  BLUE_GREY: '#5A6986',
  YELLOW_GREY: '#6E6E41',
  BROWN: '#795548',
}

export const colorOf = ({ color }: { color: string }): string =>
  (Object.hasOwn(colors, color.toUpperCase()) ? colors[color.toUpperCase()] : undefined) ?? colors.BLUE!
