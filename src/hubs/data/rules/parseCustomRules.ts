export interface RuleSection {
  id: string;
  title: string;
  content: string;
}

const NOT_IN_ID = /[&/#,+()$~%.!£€':*?<>{}"]/g;

function parseSection(text: string, index: number): RuleSection {
  const lines = text.split('\n');
  let title = '';
  while (!title && lines.length) {
    title = (lines.shift() ?? '').replaceAll('&amp;', '&').replace('#', '');
  }
  const id = title ? title.replace(NOT_IN_ID, '').replaceAll(' ', '-') : `untitled-${index}`;
  return {id, title, content: lines.join('\n')};
}

/** Takes an organizer's rules apart: a general title, then a section for each "# " line. */
export function parseCustomRules(text?: string | null): {
  generalTitle?: string;
  rules: RuleSection[];
} {
  if (typeof text !== 'string') return {rules: []};
  const lines = text.split('\n');
  if (lines[0]?.toLowerCase() === 'title') lines.shift();
  const [generalTitle, ...rest] = lines;
  return {generalTitle, rules: rest.join('\n').split('\n# ').filter(Boolean).map(parseSection)};
}
