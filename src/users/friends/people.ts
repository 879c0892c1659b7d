import type {SearchResult} from '#/users/data/search/types';

/** A person in a list. `FriendListItem` reads missing details from the chat's vCard. */
export interface Person {
  guid: string;
  nickname?: string;
  avatar?: string;
  verified?: boolean;
}

export const getGuid = ({guid}: Person): string => guid;

export const toPeople = (records: readonly SearchResult[] = []): Person[] =>
  records.flatMap(({id, guid = id, nickname, avatar, verified}) =>
    guid ? [{guid, nickname, avatar, verified}] : [],
  );

/**
 * Merges friends found in the store with players found by the service, friends first. The service
 * can also find friends whose vCards aren't loaded, so those results are kept.
 */
export function mergeSearchResults(
  friendsIds: readonly string[],
  players: readonly Person[],
  hiddenId?: string,
): Person[] {
  const otherPlayers = players.filter(({guid}) => guid !== hiddenId && !friendsIds.includes(guid));
  return [...friendsIds.map(guid => ({guid})), ...otherPlayers];
}
