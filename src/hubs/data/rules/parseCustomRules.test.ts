/*
 * Checks how an organizer's text is split into sections, including odd line breaks, empty headings
 * and very long input.
 */
import {parseCustomRules} from './parseCustomRules';

// The first section keeps a space before its title because only its "#" is removed, while later
// sections lose the whole "# " in the split. Removing "&" and "?" from "Maps & bans?" leaves two
// spaces, hence the id "Maps--bans".
test('splits rules into a general title and a section for each "# " line', () => {
  expect(
    parseCustomRules('Title\nHouse rules\n# Fair play\nBe kind\n## Really\n# Maps &amp; bans?'),
  ).toEqual({
    generalTitle: 'House rules',
    rules: [
      {id: '-Fair-play', title: ' Fair play', content: 'Be kind\n## Really'},
      {id: 'Maps--bans', title: 'Maps & bans?', content: ''},
    ],
  });
});

test.each([
  ['No cheating.\nBe kind.', ['No cheating.\nBe kind.']],
  ['Title\r\n\r\nNo cheating.\r\nBe kind.\r\n', ['No cheating.\nBe kind.']],
  ['Be kind\n# ', ['Be kind\n#']],
  ['# Fair play\r\nBe kind\r\n# Maps', [' Fair play: Be kind', 'Maps: ']],
  ['House rules\n \n# Maps\n# \n \n', ['Maps: ']],
  ['\n\n', []],
  ['', []],
])('the rules %j have the sections %j', (text, sections) => {
  const {rules} = parseCustomRules(text);
  expect(rules.map(({title, content}) => (title ? `${title}: ${content}` : content))).toEqual(
    sections,
  );
});

test('parses rules with 300,000 blank lines quickly', () => {
  // CPU time is measured instead of elapsed time, so waiting for other processes doesn't count.
  // The unit is microseconds, so the limit below is 2 seconds.
  const before = process.cpuUsage();
  const {rules} = parseCustomRules(`\n${'\n'.repeat(300_000)}Fair play\nBe kind\n# Maps`);
  expect(rules).toMatchObject([{title: 'Fair play', content: 'Be kind'}, {title: 'Maps'}]);
  // This normally takes 0.2 seconds, but up to a second on a busy machine.
  expect(process.cpuUsage(before).user).toBeLessThan(2_000_000);
});
