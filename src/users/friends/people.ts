import type {SearchResult} from '#/users/data/search/types';

/** A person in a list. `FriendListItem` takes missing details from the chat profile (vCard). */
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
 * Merges friends from the store with players from the server's search results. Friends come first,
 * unless their nicknames aren't in the store yet.
 */
export function mergeSearchResults(
  friendsIds: readonly string[],
  players: readonly Person[],
  hiddenId?: string,
): Person[] {
  const otherPlayers = players.filter(({guid}) => guid !== hiddenId && !friendsIds.includes(guid));
  return [...friendsIds.map(guid => ({guid})), ...otherPlayers];
}
