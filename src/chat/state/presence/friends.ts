import type {RootState} from '#/app/rootReducer';
import {selectFriendsIds} from '#/auth/currentUser/friends';
import {createTextMatcher} from '#/core/createTextMatcher';
import {getOwn} from '#/core/records';
import {createStableSelector} from '#/core/store/createStableSelector';
import {createNicknameComparator} from '#/users/data/createNicknameComparator';
import {selectChatPresences, selectFindNickname} from '../vCards/selectors';

const selectFriendsNicknames = createStableSelector(
  [selectFriendsIds, selectFindNickname],
  (ids, findNickname) => ids?.map(findNickname),
);

/**
 * Selects the friends sorted by nickname. Depends on the nicknames instead of the whole vCards,
 * because a vCard also contains the availability. Otherwise all friends would be sorted again
 * whenever somebody's availability changes.
 */
const selectSortedFriendsIds = createStableSelector(
  [selectFriendsIds, selectFriendsNicknames],
  (ids, nicknames) =>
    ids
      ?.map((id, i) => ({id, nickname: nicknames?.[i]}))
      .sort(createNicknameComparator('toLowerCase'))
      .map(({id}) => id),
);

const createFriendsByPresenceSelector = (isOnline: boolean) =>
  createStableSelector([selectSortedFriendsIds, selectChatPresences], (ids, presences) =>
    ids?.filter(id => Boolean(getOwn(presences, id)) === isOnline),
  );

export const selectOnlineFriendsIds = createFriendsByPresenceSelector(true);
export const selectOfflineFriendsIds = createFriendsByPresenceSelector(false);
export const selectOnlineFriendsCount = (state: RootState): number =>
  selectOnlineFriendsIds(state)?.length ?? 0;

/** Selects the friends whose nickname contains the query, or all friends if there is no query. */
export const makeSelectFriendsSearch = () =>
  createStableSelector(
    [
      selectSortedFriendsIds,
      selectFindNickname,
      (_: RootState, {query}: {query?: string}) => query,
    ],
    (ids, findNickname, query) => {
      if (!query) return ids;
      const matchesQuery = createTextMatcher(query);
      return ids?.filter(id => matchesQuery(findNickname(id)));
    },
  );
