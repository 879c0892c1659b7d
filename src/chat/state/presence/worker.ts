import {put, select} from 'redux-saga/effects';
import {selectFriendsIds} from '#/auth/currentUser/friends';
import {waitUntil} from '#/core/workers/waitUntil';
import {presencesAction} from '../vCards/actions';

/** The chat tells of friends only. Whoever is none any more would stay as they were last seen. */
export function* watchFormerFriends(): Generator {
  let friends: string[] | undefined;
  while (true) {
    yield* waitUntil(state => selectFriendsIds(state) !== friends, '*');
    const now = (yield select(selectFriendsIds)) as string[] | undefined;
    const left = new Set(now);
    const former = now && friends?.filter(id => !left.has(id));
    friends = now;
    if (former?.length) {
      yield put(presencesAction(Object.fromEntries(former.map(id => [id, false]))));
    }
  }
}
