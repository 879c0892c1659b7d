/*
 * Checks that the nickname and avatar selectors prefer the account's values to the stored vCard
 * for the current user, while another user's vCard is unaffected. A single store goes through the
 * whole sequence, so each expectation depends on the actions dispatched before it.
 */
import {clearAccount, setAccount} from '#/auth/session/actions';
import {CURRENT_USER_ID, createChatStore} from '../../../../tests/chatStore';
import {fetchVCardsSuccess} from './actions';
import {selectAvatar, selectNickname} from './selectors';

test("shows the current user's new nickname and avatar without reloading the vCard", () => {
  const {dispatch, getState} = createChatStore();
  const vCards = {[CURRENT_USER_ID]: {n: 'Old', a: 'old.png'}, ann: {n: 'Ann', a: 'ann.png'}};
  dispatch(fetchVCardsSuccess({entities: {vCards}, result: Object.keys(vCards)}));
  const selectProfiles = () =>
    [CURRENT_USER_ID, 'ann'].map(userId => [
      selectNickname(getState(), {userId}),
      selectAvatar(getState(), {userId}),
    ]);
  const ann = ['Ann', 'ann.png'];
  expect(selectProfiles()).toEqual([['Old', 'old.png'], ann]);
  dispatch(setAccount({nickname: 'New', avatar: 'new.png'}));
  expect(selectProfiles()).toEqual([['New', 'new.png'], ann]);
  // A null avatar counts as a value, so 'old.png' must not reappear. The nickname is left out here
  // and stays 'New'.
  dispatch(setAccount({avatar: null as never}));
  expect(selectProfiles()).toEqual([['New', null], ann]);
  // Without an account, the current user is unknown, so the vCard's values are used.
  dispatch(clearAccount());
  expect(selectProfiles()).toEqual([['Old', 'old.png'], ann]);
});
