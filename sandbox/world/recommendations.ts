/*
 * Ranks suggestions for friends and for profiles to follow. Both functions start from the players
 * without a block in either direction, drop those the player is already connected to, and sort the
 * rest by a count. Equal counts keep the original order, since sorting is stable.
 */
import type {Player} from './players';
import {toPlayerResult} from './search';
import type {World} from './world';

const getUnblockedPlayers = (world: World, player: Player) =>
  [...world.players.values()].filter(
    ({id}) => id !== player.id && !world.blocks.isBlockedEitherWay(id, player.id),
  );

/** Returns players without a friendship or friend request, those with most shared friends first. */
export function recommendFriends(world: World, player: Player) {
  const pendingRequests = [...player.pending_friend_requests, ...player.pending_friendship];
  // Includes pending requests from both lists, so nobody is suggested while a request is open.
  const knownIds = new Set([...player.friends, ...pendingRequests.map(({user_id}) => user_id)]);
  // With friends A, B and C on one side and B, C and D on the other, the count is 2.
  const countSharedFriends = ({friends}: Player) =>
    friends.filter(id => player.friends.includes(id)).length;
  // Sorting comes before the conversion because the short player results have no `friends`.
  return getUnblockedPlayers(world, player)
    .filter(({id}) => !knownIds.has(id))
    .sort((a, b) => countSharedFriends(b) - countSharedFriends(a))
    .map(toPlayerResult);
}

/** Returns profiles that the player doesn't follow yet, those with the most followers first. */
export function recommendFollowships(world: World, player: Player) {
  // Organizers and players share one list, so the `type` field tells them apart.
  // `mutualFriendsCount` is the number of the player's friends who follow the profile. On equal
  // follower counts, organizers stay ahead of players.
  const {follows, organizers} = world;
  return [
    ...organizers.allOrganizers.map(({guid, name, avatar, verified}) => ({
      id: guid,
      type: 'organizer',
      name,
      avatar,
      verified,
    })),
    ...getUnblockedPlayers(world, player).map(other => ({...toPlayerResult(other), type: 'user'})),
  ]
    .filter(({id}) => !follows.getFollowedIds(player.id).has(id))
    .map(profile => ({
      ...profile,
      poster: profile.type === 'organizer' && profile.verified,
      sarpoPlayer: profile.type === 'user' && profile.verified,
      mutualFriendsCount: player.friends.filter(id => follows.getFollowedIds(id).has(profile.id))
        .length,
      followersCount: follows.countFollowers(profile.id),
    }))
    .sort((a, b) => b.followersCount - a.followersCount);
}
