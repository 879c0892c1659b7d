import reducer, {
  addMention,
  checkText,
  createPostContent,
  findLink,
  initialState,
  removeEmbed,
} from './postDataReducer';

test.each([
  ['see https://a.gg/x-y?z=1#top and www.b.gg', 'https://a.gg/x-y?z=1#top'],
  ['on http://a.gg:8080/x', 'http://a.gg:8080/x'],
  ['write to me@a.gg', 'me@a.gg'],
  ['hi @bob :joy:', undefined],
  ['thanks all:joy:', undefined],
  [`${'a'.repeat(200_000)}@ www.b.gg`, 'www.b.gg'],
])('the first link, case %#', (text, link) => {
  expect(findLink(text)).toBe(link);
});

test('a dropped link stays off until it changes, and a fresh one is sent without a wait', () => {
  const bob = addMention({id: '1', type: 'user', nickname: 'bob'});
  const data = [bob, bob, checkText('www.a.gg'), removeEmbed()].reduce(reducer, initialState);
  expect(createPostContent(' @bob www.a.gg ', data)).toEqual({
    body: '@bob www.a.gg',
    mentions: [bob.mention],
    references: [],
  });
  expect(createPostContent('www.b.gg', data)).toEqual({
    body: 'www.b.gg',
    mentions: [],
    references: [{type: 'embed', embed: true, url: 'www.b.gg'}],
  });
  expect(reducer(data, checkText(''))).toEqual(initialState);
});
