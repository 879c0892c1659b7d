/** A colour of which only a part covers what lies behind it. */
export type Translucent = {color: string; opacity: number};

/** The one colour that a hex colour and an opacity make together. */
export function blend({color, opacity}: Translucent): string {
  const value = Number.parseInt(color.slice(1), 16);
  return `rgba(${value >> 16}, ${(value >> 8) & 255}, ${value & 255}, ${opacity})`;
}
