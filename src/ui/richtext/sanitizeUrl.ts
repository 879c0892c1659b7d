/** The address, or null when it is broken or would run a script, however that is spelt. */
export function sanitizeUrl(url: string | null | undefined): string | null {
  if (!url) return null;
  try {
    const letters = decodeURIComponent(url)
      .replace(/[^a-z\d/:]/gi, '')
      .toLowerCase();
    return letters.includes('javascript:') ? null : url;
  } catch {
    return null;
  }
}
