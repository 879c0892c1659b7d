/*
 * Describes visits to the feed's screens, with params from the sandbox's story.
 */
import {getPlayerId, ORGANIZERS, POSTS} from '#sandbox/world/story';
import type {Visits} from '../visit';

export const visits: Visits = {
  CreatePost: {shows: 'Image', presses: [['Image', 'Gallery']]},
  Home: {shows: /are ready for the Winter Cup/, presses: [['Ярослава', 'Games']]},
  Organizer: {params: () => ({id: ORGANIZERS.zelvan.id}), shows: 'Pinned by ZELVAN'},
  Post: {
    // The feed id is derived from the player id: `p1` would give `p1_user`.
    params: () => ({id: POSTS.clutch.id, feedId: `${getPlayerId('demo')}_user`}),
    shows: 'Clip of the month.',
  },
  WhoToFollow: {shows: 'Lantern League'},
};
