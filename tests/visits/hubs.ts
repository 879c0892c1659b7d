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
    {params: () => ({id: HUBS.captainsTable.id}), shows: 'Join hub'},
  ],
  Hubs: {shows: HUBS.evening.name},
};
