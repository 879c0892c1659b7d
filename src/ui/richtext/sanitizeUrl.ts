/** Returns null if a URL is malformed or contains "javascript:", even in a disguised form. */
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
