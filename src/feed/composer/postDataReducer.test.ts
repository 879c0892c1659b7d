/*
 * Tests the link search and runs action sequences through the reducer to see what would be sent.
 */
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
])('finds the first link in a text (case %#)', (text, link) => {
  expect(findLink(text)).toBe(link);
});

test('omits a removed link until it changes, and sends a new link without delay', () => {
  const bob = addMention({id: '1', type: 'user', nickname: 'bob'});
  // The second `bob` has a known ID and adds nothing. `removeEmbed` keeps the URL with `attach:
  // false`, which is how the same link is recognised later.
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
