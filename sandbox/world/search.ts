/*
 * Searches players, teams, organizers and hubs by name. Each finder passes its items through
 * `searchByName` and wraps the matches with `createSearchResult`, which knows the total at once
 * but builds records page by page.
 */
import type {Player} from './players';
import {CROWD_SIZE, getCrowdPlayer} from './story';
import type {World} from './world';

/** Returns the items whose name contains the text. Names that start with the text come first. */
export function searchByName<T>(
  items: readonly T[],
  getName: (item: T) => string,
  text: string,
): T[] {
  // An empty text is found at position 0 of any name, so it returns all items in their original
  // order.
  const searchText = text.trim().toLowerCase();
  // Gives -1 without a match, which neither filter accepts. For "owl", "Owls" gives 0 and comes
  // before "Night owls" with 6.
  const getTextPosition = (item: T) => getName(item).toLowerCase().indexOf(searchText);
  return [
    ...items.filter(item => getTextPosition(item) === 0),
    ...items.filter(item => getTextPosition(item) > 0),
  ];
}

export const toPlayerResult = ({id, nickname, avatar, country, verified}: Player) => ({
  id,
  guid: id,
  nickname,
  avatar,
  country,
  verified,
});

/** Search results. Records are created only for the requested page. */
export interface SearchResult {
  count: number;
  getPage: (offset: number, limit: number) => object[];
}

export const createSearchResult = <T>(items: T[], toRecord: (item: T) => object): SearchResult => ({
  count: items.length,
  // With 25 items, offset 20 and limit 10 return the last 5. An offset past the end returns an
  // empty page.
  getPage: (offset, limit) => items.slice(offset, offset + limit).map(toRecord),
});

export function findPlayers(world: World, text: string): SearchResult {
  // Crowd players are searched as light entities. The full account is fetched only for those on
  // the requested page.
  const crowd = Array.from({length: CROWD_SIZE}, (_, i) => getCrowdPlayer(i));
  const named = [...world.players.values()].map(({id, nickname}) => ({id, name: nickname}));
  // A leading `nickname:` is removed before the search, but only in lower case and at the very
  // start.
  return createSearchResult(
    searchByName([...named, ...crowd], ({name}) => name, text.replace(/^nickname:/, '')),
    ({id}) => toPlayerResult(world.getPlayer(id)),
  );
}

export function findTeams(world: World, text: string): SearchResult {
  // Temporary teams are removed before counting, so they affect neither `count` nor the paging.
  const permanentTeams = world.teams.getAllTeams().filter(({status}) => status !== 'TEMPORARY');
  return createSearchResult(
    searchByName(permanentTeams, ({name}) => name, text),
    ({guid, name, avatar, game}) => ({id: guid, guid, name, avatar, game}),
  );
}

export const findOrganizers = (world: World, text: string): SearchResult =>
  createSearchResult(
    searchByName(world.organizers.allOrganizers, ({name}) => name, text),
    ({guid, name, avatar, verified, partner}) => ({
      id: guid,
      guid,
      name,
      avatar,
      verified,
      partner,
    }),
  );

export const findHubs = (world: World, text: string): SearchResult =>
  createSearchResult(
    searchByName(world.hubs.allHubs, ({name}) => name, text),
    hub => ({id: hub.id, ...world.hubs.toSummary(hub)}),
  );
