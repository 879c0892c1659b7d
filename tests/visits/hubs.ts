import {HUBS} from '#sandbox/world/story';
import type {Visits} from '../visit';

export const visits: Visits = {
  Hub: [
    {
      params: () => ({id: HUBS.emberNights.id}),
      shows: 'Description',
      presses: [
        ['Leaderboard', 'Participant'],
        ['Rules', '30 minutes'],
        ['Chat', 'Chat'],
      ],
    },
    {params: () => ({id: HUBS.topFlight.id}), shows: 'You do not meet the requirements to join'},
    {params: () => ({id: HUBS.pubgMobileCommunity.id}), shows: 'Join hub'},
  ],
  Hubs: {
    // The list shows the number of queueing players only for hubs whose queue has been loaded.
    screensBelow: [{name: 'Hub', params: {id: HUBS.emberNights.id}}],
    shows: HUBS.evening.name,
  },
};
