import {put} from 'redux-saga/effects';
import {selectFriendsIds} from '#/auth/currentUser/friends';
import {select} from '#/core/workers/effects';
import {waitUntil} from '#/core/workers/waitUntil';
import {presencesAction} from '../vCards/actions';

/**
 * Marks former friends as offline. The chat server reports only the presence of friends, so former
 * friends would otherwise keep their last status forever.
 */
export function* watchFormerFriends(): Generator {
  let previousIds: string[] | undefined;
  while (true) {
    yield* waitUntil(state => selectFriendsIds(state) !== previousIds, '*');
    const currentIds = yield* select(selectFriendsIds);
    const remainingIds = new Set(currentIds);
    const formerFriendIds = currentIds && previousIds?.filter(id => !remainingIds.has(id));
    previousIds = currentIds;
    if (formerFriendIds?.length) {
      yield put(presencesAction(Object.fromEntries(formerFriendIds.map(id => [id, false]))));
    }
  }
}
