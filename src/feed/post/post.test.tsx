/*
 * Tests posts at two levels: pure functions are called directly, while whole posts are rendered
 * against a hand-made store state. The rendered cases start from the reducer's initial state and
 * replace just the parts they need, so selectors still find the remaining fields. Tables of cases
 * cover options, truncation, and the line that explains why a post appears.
 */
import {fireEvent, screen} from '@testing-library/react-native';
import {View} from 'react-native';
import {Analytics} from '#/analytics/tracker/Analytics';
import {rootReducer} from '#/app/rootReducer';
import {makePostInteractionId} from '#/feed/data/ids';
import {truncateBody} from '#/ui/richtext/textRules';
import {render} from '#/ui/testing/render';
import {renderInApp} from '../../../tests/renderInApp';
import {getPostOptions, type PostRelation} from './getPostOptions';
import {makeBodyParser} from './makeBodyParser';
import {Post} from './Post';
import {getPostWebPath} from './reactions';

// Jest lifts this call above the imports, so the modules under test already receive the empty
// module instead of the native video code.
jest.mock('#/platform/video', () => ({}));

/**
 * Both flags are needed for a user's own post: isAuthor removes "report" and "block", isOwner adds
 * "delete".
 */
const MINE = {isAuthor: true, isOwner: true};

// With isAuthor alone, nothing is left: reporting and blocking are ruled out and the right to
// delete is not yet there.
test.each<[string, PostRelation, string]>([
  ['a post of another user', {}, 'report block'],
  ['a post of a blocked user', {isBlocked: true}, 'report unblock'],
  ['the user’s own post', MINE, 'delete'],
  ['the user’s own post before their rights are loaded', {isAuthor: true}, ''],
  [
    'the user’s own pinned post',
    {...MINE, canPin: true, isPinned: true, canHide: true},
    'unpin delete',
  ],
  [
    'a post of the user’s organizer',
    {isOwner: true, canSeeStats: true},
    'stats report delete block',
  ],
  ['a comment on the user’s own post', {canPin: true, canHide: true}, 'pin hide report block'],
  [
    'another user’s post for an administrator of posts',
    {isPostsAdmin: true},
    'report delete block',
  ],
  [
    'a sensitive post for an administrator of the platform',
    {isPlatformAdmin: true, isSensitive: true},
    'report unmark block',
  ],
])('offers the right options for %s', (_, relation, options) => {
  // Joining the names checks their order as well as their presence.
  expect(getPostOptions(relation).join(' ')).toBe(options);
});

// The cases cover a cut at a blank, a cut without one, and an emoji across the limit. The last
// body has 11 code units, so cutting at 10 leaves half an emoji, which must go.
test.each([
  ['one two three', 'one two'],
  ['abcdefghijklm', 'abcdefghij'],
  ['abcdefghi😀', 'abcdefghi'],
])('truncates "%s" to "%s"', (body, kept) => {
  expect(truncateBody(body, 10)).toBe(`${kept}\u200b\u200b...`);
});

// The same post is both pinned by Ada and reposted by Jun, so the feed it is shown in decides
// which reason appears.
test.each([
  ['jun_user', 'Jun reposted'],
  ['ada_user', 'Pinned by Ada'],
])('shows the right reason for a pinned post in the feed of %s', (feedId, reason) => {
  // An action that is only there to start the reducer, on an undefined state, yields the initial
  // state.
  const {posts} = rootReducer(undefined, {type: 'begin'});
  const socials = {repost: {name: 'repost', count: 1, entities: ['jun_user']}};
  const state = {
    posts: {
      ...posts,
      posts: {p: {id: 'p', profile: 'ada_user'}},
      pinnedPosts: {ada_user: 'p'},
      postInteractions: {[makePostInteractionId({postId: 'p', feedId})]: {socials}},
      profiles: {
        ada_user: {id: 'ada', type: 'user', name: 'Ada'},
        jun_user: {id: 'jun', type: 'user', name: 'Jun'},
      },
    },
  };
  renderInApp(<Post id="p" feedId={feedId} />, {state});
  expect(screen.getByText(reason)).toBeTruthy();
});

// The repost data may still list the user after they removed their repost, so their own engaged
// flag has to win. With three IDs and engaged false, the user is taken out and two remain: "Jun
// and 1 other". While the flag is undefined, the list is believed.
test.each<[string, engaged: boolean | undefined, string[], string | undefined]>([
  ['only the user', true, ['me'], 'You reposted'],
  ['only the user, before their own repost is known', undefined, ['me'], 'You reposted'],
  ['only the user, who has removed the repost', false, ['me'], undefined],
  ['the user and others', true, ['me', 'jun', 'ada'], 'You and 2 others reposted'],
  [
    'the user, who has removed the repost, and others',
    false,
    ['me', 'jun', 'ada'],
    'Jun and 1 other reposted',
  ],
  ['another user and the user, who has removed the repost', false, ['jun', 'me'], 'Jun reposted'],
  ['only others', false, ['jun', 'ada'], 'Jun and 1 other reposted'],
])('shows who has reposted a post: %s', (_, engaged, ids, text) => {
  const {posts} = rootReducer(undefined, {type: 'begin'});
  const entities = ids.map(id => `${id}_user`);
  const socials = {repost: {name: 'repost', count: ids.length, entities}};
  // The user's ID matches the "me_user" entry below. No profile is given for it, since the text
  // says "You" instead of a name.
  const state = {
    session: {guid: 'me'} as never,
    posts: {
      ...posts,
      posts: {p: {id: 'p', engagements: {repost: {engaged}}}},
      postInteractions: {[makePostInteractionId({postId: 'p', feedId: 'f'})]: {socials}},
      profiles: {
        ada_user: {id: 'ada', type: 'user', name: 'Ada'},
        jun_user: {id: 'jun', type: 'user', name: 'Jun'},
      },
    },
  };
  renderInApp(<Post id="p" feedId="f" />, {state});
  // The query variant returns null when nothing matches, whereas getByText would throw before the
  // absence could be checked.
  if (text) expect(screen.getByText(text)).toBeOnTheScreen();
  else expect(screen.queryByText(/reposted/)).toBeNull();
});

test('tracks the buttons below a post in the same way on every screen', () => {
  // The mock keeps events from reaching the real tracker and records them for the check below.
  const track = jest.spyOn(Analytics, 'track').mockReturnValue(undefined);
  const {posts} = rootReducer(undefined, {type: 'begin'});
  const state = {
    posts: {
      ...posts,
      posts: {p: {id: 'p'}},
      postInteractions: {[makePostInteractionId({postId: 'p', feedId: 'f'})]: {}},
    },
  };
  renderInApp(<Post id="p" feedId="f" position={4} singlePostView />, {state});
  fireEvent.press(screen.getByRole('button', {name: 'Like'}));
  // The post is drawn with position 4 in the single view, yet the event must carry position "0" as
  // a string.
  const expectedEvent = {conversion_point: 'feed', position: '0'};
  expect(track).toHaveBeenCalledWith(
    expect.objectContaining({event: expect.objectContaining(expectedEvent)}),
  );
});

// A slash in the name would otherwise add a path segment, and "?" or "#" would end the path early.
test('escapes special characters of a name in a shared link', () => {
  expect(getPostWebPath('p', {id: 'u', type: 'user', name: 'a/b?#'})).toBe(
    'user/u/a%2Fb%3F%23/posts/p',
  );
});

test('links the longest matching name, but not a truncated URL', () => {
  const mentions = ['ab', 'abc'].map(name => ({id: name, type: 'user', name}));
  const onMentionPress = jest.fn();
  const parse = makeBodyParser({mentions, size: 'large', onMentionPress, onLinkPress: jest.fn()});
  // The address has no blank, so the cut falls inside it, after 24 characters.
  const cut = truncateBody('https://example.org/a-long-way', 24);
  render(<View>{parse({}, `@abc and @nobody 100% ${cut}`)}</View>);
  // getByRole throws unless exactly one link exists, so this also proves that the unknown name and
  // the cut address are not links.
  fireEvent.press(screen.getByRole('link'));
  expect(onMentionPress).toHaveBeenCalledWith(mentions[1]);
});
