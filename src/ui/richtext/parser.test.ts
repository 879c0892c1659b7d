/*
 * Checks how source text becomes a tree of nodes, mostly without rendering. `parse` combines the
 * base rules, four app rules and a small mention rule, and `formatNodes` turns its tree into one
 * string to compare. Other tests cover the state given to rules, the line breaks that `makeParser`
 * converts, the limits on steps and views, and the time that long repetitive texts take.
 */
import {boldRule, headingRule, horizontalLineRule, listItemRule} from './appRules';
import {baseRules, makeRelativeRuleOrder} from './baseRules';
import {createMatcher, makeNodeParser, makeParser, type RichTextNode} from './parser';

const rules = {
  ...baseRules,
  bold: boldRule,
  heading: headingRule,
  horizontalLine: horizontalLineRule,
  list: listItemRule,
  mention: {
    order: makeRelativeRuleOrder({mention: 0.3}).mention,
    match: createMatcher(/^@\w+/),
    parse: ([name]: readonly (string | undefined)[]) => ({content: [], target: name}),
  },
};
const parse = makeNodeParser(rules);

/** Converts nodes to a readable form: "type(content)" for a node, and plain text as it is. */
const formatNodes = (nodes: readonly RichTextNode[]): string =>
  nodes
    .map(node => {
      const {content, target} = node as {content?: string | RichTextNode[]; target?: string};
      if (typeof content === 'string') return content;
      return `${node.type}(${[target, content && formatNodes(content)].filter(Boolean).join(' | ')})`;
    })
    .join('');

// List markers also match in the middle of a line, so `*a and a * b` ends with `list(b)`. Seven
// dashes give a divider from the first five and keep two as text.
test.each([
  ['a\nb\n \n\nc', 'paragraph(a\nb)paragraph(c)'],
  ['\n\na', 'newline()paragraph(a)'],
  ['__a__ **a** *a* _a_', 'paragraph(bold(a) bold(a) em(*a*) em(_a_))'],
  ['k7*Qp*2z, 2*3*4, _@Sniper_', 'paragraph(k7em(*Qp*)2z, 2em(*3*)4, em(_mention(@Sniper)_))'],
  ['__a___', 'paragraph(bold(a_))'],
  ['f***** _____ ****** a', 'paragraph(f***** _____ ****** a)'],
  ['**a\nb** c', 'paragraph(bold(a\nb) c)'],
  ['**a __b__ @c**', 'paragraph(bold(a bold(b) mention(@c)))'],
  ['some_nick_name and _another one', 'paragraph(some_nick_name and _another one)'],
  ['xX__pro__Xx and 重__a__要', 'paragraph(xX__pro__Xx and 重bold(a)要)'],
  ['** a *b', 'paragraph(** a *b)'],
  ['* a\n* b', 'paragraph(list(a)\nlist(b))'],
  ['*a and a * b', 'paragraph(*a and a list(b))'],
  ['## a\n#b\n####### c', 'paragraph(heading(a)\n#b\n####### c)'],
  ['  -----\n----\n-------', 'paragraph(horizontalLine()\n----\nhorizontalLine()--)'],
  ['[a [b] **c**](http://d.e/f_(g) "title")', 'paragraph(link(http://d.e/f_(g) | a [b] bold(c)))'],
  ['<https://a.b>', 'paragraph(<url(https://a.b | https://a.b)>)'],
  ['[a] (b)', 'paragraph([a] (b))'],
  ['(see https://a.b/c_(d)).', 'paragraph((see url(https://a.b/c_(d) | https://a.b/c_(d))).)'],
  [
    'https://a.b/c?d=e_f_, HTTP://G!',
    'paragraph(url(https://a.b/c?d=e_f_ | https://a.b/c?d=e_f_), url(HTTP://G | HTTP://G)!)',
  ],
  // `truncateBody` marks a cut with zero-width spaces, which become part of a URL before the cut.
  [
    'https://a.b\u200b\u200b...',
    'paragraph(url(https://a.b\u200b\u200b | https://a.b\u200b\u200b)...)',
  ],
])('parses %j', (source, expected) => {
  // Unlike `makeParser`, `makeNodeParser` doesn't add the blank line that ends the last paragraph.
  expect(formatNodes(parse(`${source}\n\n`))).toBe(expected);
});

test('passes the caller’s state to the rules, and whether they are inside a paragraph', () => {
  const seen: unknown[] = [];
  const spy = {
    order: -1,
    // `void` makes the result undefined, so this rule records the state, matches nothing and lets
    // the next rule try.
    match: (_: string, state: unknown) => void seen.push(state),
    parse: () => ({}),
  };
  const state = {messageId: '1'};
  makeParser({...baseRules, spy})(state, 'a');
  expect(seen).toEqual([
    {messageId: '1', inline: false},
    {messageId: '1', inline: true},
  ]);
  expect(state).toEqual({messageId: '1'});
});

test('accepts Windows line breaks and page breaks, and renders nothing for a blank text', () => {
  const parseAndRender = makeParser({...baseRules, heading: headingRule});
  expect(parseAndRender(undefined, 'a\r\n\r\nb')).toEqual([['a'], ['b']]);
  expect(parseAndRender(undefined, 'a\n\fb')).toEqual([['a'], ['b']]);
  expect(parseAndRender({}, ' \n\n')).toEqual([]);
});

test('parses a text with 1,000 paragraphs completely', () => {
  // Each paragraph has four nodes: itself, the bold node and two texts. At a cost of 1 each, that
  // makes 4,000 views, below the default limit of 5,000.
  expect(formatNodes(parse('**a** b\n\n'.repeat(1000)))).toBe('paragraph(bold(a) b)'.repeat(1000));
});

test('keeps the text beyond the limits as plain text in a paragraph', () => {
  // At a cost of 1 per node, the first paragraph uses two views and the second three. Nodes are
  // counted after their content, so the total passes 4 and reaches 5 before the next block is
  // checked. The rest then becomes one paragraph of plain text.
  const parseWithLimits = makeNodeParser(rules, {steps: 100, views: 4});
  const nodes = parseWithLimits('a\n\n**b**\n\n**c**\n\n**d**\n\n');
  expect(formatNodes(nodes)).toBe('paragraph(a)paragraph(bold(b))paragraph(**c**\n\n**d**)');
});

test.each([
  ['', '*'],
  ['', '**a '],
  ['', '__a__'],
  ['', '* '],
  ['', '# '],
  ['', '_a '],
  ['', '['],
  ['', '[a]('],
  ['', '[[a]'],
  ['', 'http://a('],
  ['', ':a'],
  ['', '\n '],
  ['', 'a\n\n'],
  ['[a](', ' '],
])('parses a hostile text of %j and many %j in less than a second', (start, unit) => {
  const text = start + unit.repeat(100_000 / unit.length);
  // CPU time in microseconds. The elapsed time would depend on how busy the machine is.
  const before = process.cpuUsage();
  // The step limit alone doesn't keep this fast. A pattern that scans to the end of the text at
  // each of 20,000 steps would read close to 2 billion characters.
  const nodes = parse(`${text}\n\n`);
  expect(process.cpuUsage(before).user).toBeLessThan(1_000_000);
  expect(formatNodes(nodes).length).toBeGreaterThan(0);
});
