import {parseCustomRules} from './parseCustomRules';

test('a general title, then a section for each heading of one hash', () => {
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
  ['Be kind', ['Be kind']],
  ['Title\nBe kind\n\n', ['Be kind']],
  ['Be kind\r\n \r\n', ['Be kind\r']],
  ['Title\r\n\r\nBe kind', ['\rBe kind']],
  ['\n\n', []],
  ['', []],
])('the rules %j of no more than a line', (text, contents) => {
  const {rules} = parseCustomRules(text);
  expect(rules.map(({title, content}) => title + content)).toEqual(contents);
});

test('endless blank lines before a title cost nothing', () => {
  const before = process.cpuUsage();
  const {rules} = parseCustomRules(`\n${'\n'.repeat(300_000)}Fair play\nBe kind`);
  expect(rules).toMatchObject([{title: 'Fair play', content: 'Be kind'}]);
  expect(process.cpuUsage(before).user).toBeLessThan(500_000);
});
