import {baseRules, type Content, matchStrong} from './baseRules';
import {createMatcher, type ParserRule} from './parser';

const {em, link, strong} = baseRules;

// Unlike in standard Markdown, headings, list items and horizontal lines can also begin in the
// middle of a line. Each parser adds its own `render` functions to these rules.

/** Like `strong`, but also matches outside of paragraphs. */
export const boldRule: ParserRule<Content> = {
  ...strong,
  order: strong.order - 0.5,
  match: matchStrong,
};

export const horizontalLineRule: ParserRule = {
  order: em.order - 0.5,
  match: createMatcher(/^ *(-{5})/),
  parse: () => ({}),
};

/** Matches a heading such as "## Rules". */
export const match = createMatcher(/^(#{1,6}) (.*)/);

export const headingRule: ParserRule<Content & {size: number}> = {
  order: link.order + 0.5,
  match,
  parse: ([, signs = '', title], parseInside) => ({
    size: signs.length,
    content: parseInside(title),
  }),
};

export const listItemRule: ParserRule<Content> = {
  order: strong.order - 1.5,
  match: createMatcher(/^\* (.*)/),
  parse: ([, item], parseInside) => ({content: parseInside(item)}),
};
