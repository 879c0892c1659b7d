/*
 * Visits one mission together with its rewards, and the list of missions, which needs no params.
 */
import {MISSIONS} from '#sandbox/world/story';
import type {Visits} from '../visit';

export const visits: Visits = {
  Mission: {
    params: () => ({id: MISSIONS.fiveWins.id}),
    shows: 'Win 5 matches',
    presses: [['Rewards', 'Saltworks gloves']],
  },
  Missions: {shows: 'Autumn laps'},
};
