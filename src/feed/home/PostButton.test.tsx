/*
 * Checks that the right to post as an organizer alone doesn't show the button.
 */
import {screen} from '@testing-library/react-native';
import {rootReducer} from '#/app/rootReducer';
import {renderInApp} from '../../../tests/renderInApp';
import {PostButton} from './PostButton';

test.each([
  ['me_user', 1],
  ['club_organizer', 0],
])('for a user who may post only as %s, shows %i buttons', (profileId, count) => {
  // An action that is used only to get the default state, so the test replaces just the posting
  // rights. The user's ID is `me`, which matches `me_user`.
  const {posts} = rootReducer(undefined, {type: 'begin'});
  const state = {
    session: {guid: 'me'} as never,
    posts: {...posts, profilesV2: {profiles: {[profileId]: {can_post: true}}}},
  };
  renderInApp(<PostButton />, {state});
  expect(screen.queryAllByRole('button', {name: 'Create post'})).toHaveLength(count);
});
