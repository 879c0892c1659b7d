export interface RuleSection {
  id: string;
  title: string;
  content: string;
}

const FORBIDDEN_ID_CHARACTERS = /[&/#,+()$~%.!£€':*?<>{}"]/g;

const parseTitle = (line = '') => line.replaceAll('&amp;', '&').replace('#', '');

const startsSection = (line = '') => /^# +\S/.test(line);

function parseSection(text: string): RuleSection {
  const lines = text.split('\n');
  const titleIndex = lines.findIndex(line => parseTitle(line) !== '');
  const title = parseTitle(lines[titleIndex]);
  const id = title.replace(FORBIDDEN_ID_CHARACTERS, '').replaceAll(' ', '-');
  return {id, title, content: title ? lines.slice(titleIndex + 1).join('\n') : ''};
}

/**
 * Splits an organizer's rules into sections. Each section starts with a heading, such as "# Bans".
 * If the first line isn't a heading, it is the general title, which isn't shown. If there are no
 * headings at all, the whole text becomes one section, so that its first line is shown too.
 */
export function parseCustomRules(text?: string | null): {
  generalTitle?: string;
  rules: RuleSection[];
} {
  if (typeof text !== 'string') return {rules: []};
  const lines = text.split(/\r?\n/);
  if (lines[0]?.toLowerCase() === 'title') lines.shift();
  if (!lines.some(startsSection)) {
    const content = lines.join('\n').trim();
    return {rules: content ? [{id: 'untitled', title: '', content}] : []};
  }
  const generalTitle = startsSection(lines[0]) ? undefined : lines.shift();
  const sections = lines.join('\n').split('\n# ').map(parseSection);
  return {generalTitle, rules: sections.filter(({title, content}) => (title + content).trim())};
}
