/*
 * Times the rich text parser directly in Node, and measures long tasks in a browser while a long
 * list of rich texts scrolls. Both parser measurements use the same set of rules and differ in
 * their message and number of runs.
 */
import {createElement} from 'react';
import {listItemRule} from '#/ui/richtext/appRules';
import {makeRelativeRuleOrder} from '#/ui/richtext/baseRules';
import {makeSimplifiedEmojiRule} from '#/ui/richtext/emojiRules';
import {createMatcher, makeParser} from '#/ui/richtext/parser';
import {makeLinkAndUrlRule, makeTextRules} from '#/ui/richtext/textRules';
import {measureLongTasks, runInBrowser, scrollUntilVisible} from '../browser';
import {type Figures, formatFrameShare, measureMedianTime} from '../measure';

/**
 * The arrow functions delay reading `MESSAGE`, a constant that is declared further down. Reading
 * it while this object is created would throw.
 */
export const figures: Figures = {
  'Parsing a message with ten emoji, three mentions and two links': () =>
    measureParsing(MESSAGE, 1000),
  'Parsing a malicious message with 50,000 nested lists': () =>
    measureParsing('* '.repeat(50_000), 20),
  'Long tasks while scrolling through 1,000 rich texts': measureLongList,
};

function createMessageParser() {
  const {mention, emoji} = makeRelativeRuleOrder({mention: 0.3, emoji: 0.1});
  // A plain element stands in for the emoji, and nothing renders it, so the figure covers parsing
  // alone.
  const draw = (text: string, key: number) => createElement('b', {key}, text);
  // Later keys win: `list`, `emoji` and `mention` would replace text rules of the same name.
  return makeParser({
    ...makeTextRules(),
    ...makeLinkAndUrlRule({type: 'message'}),
    list: listItemRule,
    emoji: makeSimplifiedEmojiRule(emoji, draw),
    mention: {order: mention, match: createMatcher(/^@\S*/), parse: ([name]) => ({name})},
  });
}

function measureParsing(message: string, runs: number): string {
  const parse = createMessageParser();
  // The parser is created once, outside the timed function, so its setup doesn't count.
  const ms = measureMedianTime(() => parse({}, message), runs);
  return formatFrameShare(ms);
}

const MESSAGE = `@ann @bob_the_second **gg wp**, what a match! ${':joy: nice :lit: '.repeat(5)}
See https://example.com/match/1-2-3?tab=stats and [the bracket](https://example.com/bracket), @cat`;

function measureLongList(): Promise<string> {
  return runInBrowser(async ({openApp}) => {
    const page = await openApp('/devtools/LongList');
    // Without `exact`, "Player 1" would also match "Player 10" and "Player 1000".
    const row = (number: number) => page.getByText(`Player ${number}`, {exact: true});
    return measureLongTasks(page, () => scrollUntilVisible(row(1), row(1000)));
  });
}
