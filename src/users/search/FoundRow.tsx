/*
 * Shows one found item as a pressable row with an avatar and a name. The item's type picks the
 * page to open, and the same item and type are stored in the recent searches.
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
 * Types without an entry, such as "user", open the "User" page instead.
 */
const PAGES = {tournament: 'Championship', organizer: 'Organizer', team: 'Team'} as const;

/** What the lists of each type are called. */
export const SEARCH_LIST_TITLES = {
  user: 'players',
  organizer: 'organizers',
  tournament: 'tournaments',
  team: 'teams',
} as const;
export type FoundType = keyof typeof SEARCH_LIST_TITLES;

/**
 * Narrows `item` to a full search result, because the row reads its avatar, names and
 * verification.
 */
export interface Found extends FoundItem {
  item: SearchResult;
}

/** A press remembers it among the recent searches, and opens its page. */
export function FoundRow({item, profileType}: Found) {
  const navigation = useNavigation();
  const dispatch = useAppDispatch();
  const open = () => {
    dispatch(addGlobalRecentSearch({item, profileType}));
    // For example, "tournament" opens "Championship", and "user" falls back to "User".
    navigation.navigate(getOwn(PAGES, profileType) ?? 'User', {id: getFoundItemId(item)});
  };
  // An empty nickname also falls back to the name, because `||` skips empty strings. Partners get
  // the same mark as verified items.
  return (
    <ListContent
      leftSlot={<Avatar src={item.avatar} size={48} />}
      middleSlot={
        <VerifiedName name={item.nickname || item.name} verified={item.verified || item.partner} />
      }
      onPress={open}
    />
  );
}
