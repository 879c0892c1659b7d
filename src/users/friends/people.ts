import type {SearchResult} from '#/users/data/search/types';

/** Somebody in a list. What it doesn't tell, their row takes from the chat's card. */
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

/** Friends first. The service also finds a friend whose card isn't loaded: that hit stays. */
export function mergeSearchResults(
  friendsIds: readonly string[],
  players: readonly Person[],
  hiddenId?: string,
): Person[] {
  const otherPlayers = players.filter(({guid}) => guid !== hiddenId && !friendsIds.includes(guid));
  return [...friendsIds.map(guid => ({guid})), ...otherPlayers];
}
