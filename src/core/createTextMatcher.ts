/** Letters that Unicode normalization doesn't split into a base letter and an accent. */
const LETTER_REPLACEMENTS: Record<string, string> = {đ: 'd', ı: 'i', ł: 'l', ø: 'o', ß: 'ss'};

/**
 * Removes capitals and accents, so that "isvec" finds "İsveç" and "quebec" finds "Québec". Arabic
 * letters also match without their hamza.
 */
const normalizeForSearch = (text: string): string =>
  text
    .toLowerCase()
    .normalize('NFD')
    .replace(/[\u0300-\u036f\u064b-\u0655]/g, '')
    .replace(/[đıłøß]/g, letter => LETTER_REPLACEMENTS[letter] ?? letter);

/**
 * Returns a function that checks whether a name contains the text. Capitals and accents are
 * ignored.
 */
export function createTextMatcher(
  searchText: string,
): (name: string | null | undefined) => boolean {
  const normalizedQuery = normalizeForSearch(searchText.trim());
  return name => normalizeForSearch(name ?? '').includes(normalizedQuery);
}
