import type {RootState} from '#/app/rootReducer';
import {selectFriendsIds} from '#/auth/currentUser/friends';
import {createTextMatcher} from '#/core/createTextMatcher';
import {getOwn} from '#/core/records';
import {createStableSelector} from '#/core/store/createStableSelector';
import {byNickname} from '#/users/data/nicknames';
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
      .sort(byNickname('toLowerCase'))
      .map(({id}) => id),
);

const selectFriendsWho = (areOnline: boolean) =>
  createStableSelector([selectSortedFriendsIds, selectChatPresences], (ids, presences) =>
    ids?.filter(id => Boolean(getOwn(presences, id)) === areOnline),
  );

export const selectOnlineFriendsIds = selectFriendsWho(true);
export const selectOfflineFriendsIds = selectFriendsWho(false);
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
      const isWanted = createTextMatcher(query);
      return ids?.filter(id => isWanted(findNickname(id)));
    },
  );
