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

/** By the names alone: an availability changes a card too, and must not sort all friends anew. */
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

/** The friends whose nickname holds the query, in any case; without a query, all. By nickname. */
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
