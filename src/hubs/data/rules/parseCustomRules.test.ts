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
