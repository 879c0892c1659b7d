export interface RuleSection {
  id: string;
  title: string;
  content: string;
}

const NOT_IN_ID = /[&/#,+()$~%.!£€':*?<>{}"]/g;

const readTitle = (line = '') => line.replaceAll('&amp;', '&').replace('#', '');

function parseSection(text: string, index: number): RuleSection {
  const lines = text.split('\n');
  const place = lines.findIndex(readTitle);
  const title = readTitle(lines[place]);
  const id = title ? title.replace(NOT_IN_ID, '').replaceAll(' ', '-') : `untitled-${index}`;
  return {id, title, content: title ? lines.slice(place + 1).join('\n') : ''};
}

/**
 * Takes an organizer's rules apart: a general title, then a section for each "# " line. A line that
 * nothing follows is no title but the whole rules.
 */
export function parseCustomRules(text?: string | null): {
  generalTitle?: string;
  rules: RuleSection[];
} {
  if (typeof text !== 'string') return {rules: []};
  const lines = text.split('\n');
  if (lines[0]?.toLowerCase() === 'title') lines.shift();
  const [generalTitle, ...rest] = lines;
  const rules = rest.join('\n').split('\n# ').filter(Boolean).map(parseSection);
  if (rules.some(({title, content}) => (title + content).trim())) return {generalTitle, rules};
  const only = generalTitle?.trim() && {id: 'untitled', title: '', content: generalTitle};
  return {generalTitle, rules: only ? [only] : []};
}
