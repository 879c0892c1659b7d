import type {Player} from './players';
import {playerResult} from './search';
import type {World} from './world';

const strangersTo = (world: World, player: Player) =>
  [...world.players.values()].filter(
    ({id}) => id !== player.id && !world.blocks.isBetween(id, player.id),
  );

/** Players who are no friends yet and haven't been asked; who shares most friends comes first. */
export function recommendFriends(world: World, player: Player) {
  const asked = [...player.pending_friend_requests, ...player.pending_friendship];
  const known = new Set([...player.friends, ...asked.map(({user_id}) => user_id)]);
  const shared = ({friends}: Player) => friends.filter(id => player.friends.includes(id)).length;
  return strangersTo(world, player)
    .filter(({id}) => !known.has(id))
    .sort((a, b) => shared(b) - shared(a))
    .map(playerResult);
}

/** Organizers and players whom the player doesn't follow yet, the most followed first. */
export function recommendFollowships(world: World, player: Player) {
  const {follows, organizers} = world;
  return [
    ...organizers.all.map(({guid, name, avatar, verified}) => ({
      id: guid,
      type: 'organizer',
      name,
      avatar,
      verified,
    })),
    ...strangersTo(world, player).map(other => ({...playerResult(other), type: 'user'})),
  ]
    .filter(({id}) => !follows.of(player.id).has(id))
    .map(profile => ({
      ...profile,
      poster: profile.type === 'organizer' && profile.verified,
      sarpoPlayer: profile.type === 'user' && profile.verified,
      mutualFriendsCount: player.friends.filter(id => follows.of(id).has(profile.id)).length,
      followersCount: follows.countFollowers(profile.id),
    }))
    .sort((a, b) => b.followersCount - a.followersCount);
}
