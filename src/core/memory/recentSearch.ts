import type {RootState} from '#/app/rootReducer';
import {createPayloadedAction, createReducer} from '#/core/store/createReducer';

export const ADD_FRIENDS_RECENT_SEARCH = 'ADD_FRIENDS_RECENT_SEARCH';
export const ADD_GLOBAL_RECENT_SEARCH = 'ADD_GLOBAL_RECENT_SEARCH';
export const CLEAR_RECENT_SEARCHES = 'CLEAR_RECENT_SEARCHES';

const MAX_PREVIOUS_SEARCHES = 10;

/** A result of the player search. */
export interface FoundUser {
  guid?: string;
}

/** A user, team, organizer or tournament from the global search, and its type. */
export interface FoundItem {
  item: {guid?: string; id?: string};
  profileType: string;
}

/** Search results have either a `guid` or an `id`. */
export const getFoundItemId = ({guid, id}: FoundItem['item']): string => guid ?? id ?? '';

export const addFriendsRecentSearch = createPayloadedAction<FoundUser>(ADD_FRIENDS_RECENT_SEARCH);
export const addGlobalRecentSearch = createPayloadedAction<FoundItem>(ADD_GLOBAL_RECENT_SEARCH);

interface RecentSearchState {
  friends: FoundUser[];
  globalSearch: FoundItem[];
}

/** Adds an item to the front of the list, and removes the item's older entry. */
function addRecentItem<T>(items: T[], item: T, getId: (item: T) => string | undefined): T[] {
  const others = items.filter(other => getId(other) !== getId(item));
  return [item, ...others.slice(0, MAX_PREVIOUS_SEARCHES)];
}

/** The search results that the player has selected, newest first. */
export const recentSearch = createReducer<RecentSearchState>(
  {friends: [], globalSearch: []},
  {
    [ADD_FRIENDS_RECENT_SEARCH](state, user: FoundUser) {
      state.friends = addRecentItem(state.friends, user, ({guid}) => guid);
    },
    [ADD_GLOBAL_RECENT_SEARCH](state, found: FoundItem) {
      state.globalSearch = addRecentItem(state.globalSearch, found, ({item}) =>
        getFoundItemId(item),
      );
    },
    [CLEAR_RECENT_SEARCHES]: () => ({friends: [], globalSearch: []}),
  },
);

export const selectFriendsRecentSearch = (state: RootState) => state.recentSearch.friends;
export const selectGlobalRecentSearch = (state: RootState) => state.recentSearch.globalSearch;
