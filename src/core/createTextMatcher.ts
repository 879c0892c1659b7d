/** Letters of their own, which come apart into no letter and its mark. */
const LETTER_REPLACEMENTS: Record<string, string> = {đ: 'd', ı: 'i', ł: 'l', ø: 'o', ß: 'ss'};

/**
 * As one types it in a hurry: "Irak", "İsveç" and "Québec" are found by "ırak", "isvec" and "quebec",
 * and an Arabic alef by one without its hamza.
 */
const normalizeForSearch = (text: string): string =>
  text
    .toLowerCase()
    .normalize('NFD')
    .replace(/[\u0300-\u036f\u064b-\u0655]/g, '')
    .replace(/[đıłøß]/g, letter => LETTER_REPLACEMENTS[letter] ?? letter);

/** Whether a name holds what somebody has typed to find it. */
export function createTextMatcher(
  searchText: string,
): (name: string | null | undefined) => boolean {
  const normalizedQuery = normalizeForSearch(searchText.trim());
  return name => normalizeForSearch(name ?? '').includes(normalizedQuery);
}
