export type Translucent = {color: string; opacity: number};

/** Converts a hex color and an opacity to an `rgba()` color. */
export function blend({color, opacity}: Translucent): string {
  const value = Number.parseInt(color.slice(1), 16);
  return `rgba(${value >> 16}, ${(value >> 8) & 255}, ${value & 255}, ${opacity})`;
}
