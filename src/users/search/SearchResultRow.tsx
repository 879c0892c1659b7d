/*
 * Draws a row for an item from a search or from the recent searches, and handles a press on it.
 * The row passes the item on unchanged, together with its type, so that a recent search can later
 * be shown by the same component.
 */
import {useNavigation} from '@react-navigation/native';
import {addGlobalRecentSearch, type FoundItem, getFoundItemId} from '#/core/memory/recentSearch';
import {getOwn} from '#/core/records';
import {useAppDispatch} from '#/core/store/hooks';
import {Avatar} from '#/ui/avatar/Avatar';
import {VerifiedName} from '#/ui/display/VerifiedName';
import ListContent from '#/ui/surfaces/ListContent';
import type {SearchResult} from '#/users/data/search/types';

/**
 * Holds only the types whose screen isn't "User".
 */
const RESULT_SCREENS = {tournament: 'Championship', organizer: 'Organizer', team: 'Team'} as const;

/** The message keys for the titles of the result lists. */
export const SEARCH_LIST_TITLES = {
  user: 'players',
  organizer: 'organizers',
  tournament: 'tournaments',
  team: 'teams',
} as const;
/**
 * Derived from the titles, so a type added there is also accepted here.
 */
export type SearchResultType = keyof typeof SEARCH_LIST_TITLES;

/**
 * The row needs the fields of a `SearchResult`, so `item` is narrowed from what `FoundItem`
 * allows.
 */
export interface FoundResult extends FoundItem {
  item: SearchResult;
}

/** A search result. A press opens its page and adds the result to the recent searches. */
export function SearchResultRow({item, profileType}: FoundResult) {
  const navigation = useNavigation();
  const dispatch = useAppDispatch();
  const openResult = () => {
    dispatch(addGlobalRecentSearch({item, profileType}));
    // A type without its own screen opens "User", so a new type needs an entry in `RESULT_SCREENS`
    // unless it is a kind of user.
    navigation.navigate(getOwn(RESULT_SCREENS, profileType) ?? 'User', {id: getFoundItemId(item)});
  };
  return (
    <ListContent
      leftSlot={<Avatar src={item.avatar} size={48} />}
      middleSlot={
        <VerifiedName name={item.nickname || item.name} verified={item.verified || item.partner} />
      }
      onPress={openResult}
    />
  );
}
