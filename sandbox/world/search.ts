import type {Player} from './players';
import {CROWD_SIZE, crowdPlayer} from './story';
import type {World} from './world';

/** Those whose name holds the text, whatever its case: the ones that begin with it first. */
export function byName<T>(things: readonly T[], nameOf: (thing: T) => string, text: string): T[] {
  const wanted = text.trim().toLowerCase();
  const placeIn = (thing: T) => nameOf(thing).toLowerCase().indexOf(wanted);
  return [
    ...things.filter(thing => placeIn(thing) === 0),
    ...things.filter(thing => placeIn(thing) > 0),
  ];
}

export const playerResult = ({id, nickname, avatar, country, verified}: Player) => ({
  id,
  guid: id,
  nickname,
  avatar,
  country,
  verified,
});

/** What a search finds: how many, and the records of one page, which are made only when asked for. */
export interface Found {
  count: number;
  page: (offset: number, limit: number) => object[];
}

export const found = <T>(things: T[], record: (thing: T) => object): Found => ({
  count: things.length,
  page: (offset, limit) => things.slice(offset, offset + limit).map(record),
});

export function findPlayers(world: World, text: string): Found {
  const crowd = Array.from({length: CROWD_SIZE}, (_, i) => crowdPlayer(i));
  const named = [...world.players.values()].map(({id, nickname}) => ({id, name: nickname}));
  return found(
    byName([...named, ...crowd], ({name}) => name, text.replace(/^nickname:/, '')),
    ({id}) => playerResult(world.player(id)),
  );
}

export function findTeams(world: World, text: string): Found {
  const lasting = world.teams.all().filter(({status}) => status !== 'TEMPORARY');
  return found(
    byName(lasting, ({name}) => name, text),
    ({guid, name, avatar, game}) => ({id: guid, guid, name, avatar, game}),
  );
}

export const findOrganizers = (world: World, text: string): Found =>
  found(
    byName(world.organizers.all, ({name}) => name, text),
    ({guid, name, avatar, verified, partner}) => ({
      id: guid,
      guid,
      name,
      avatar,
      verified,
      partner,
    }),
  );

export const findHubs = (world: World, text: string): Found =>
  found(
    byName(world.hubs.all, ({name}) => name, text),
    hub => ({id: hub.id, ...world.hubs.summary(hub)}),
  );
