/*
 * Visits the statistics screens of one player and one game. The params build on each other: the
 * game screen identifies the player by nickname, the other screens by id, and the screens about
 * maps add a default mode.
 */
import {getPlayerId} from '#sandbox/world/story';
import type {Visits} from '../visit';

const GAME_PARAMS = {nickname: 'Mirelle', gameId: 'cs2', label: 'CS2'};
const getPlayerParams = () => ({id: getPlayerId('Mirelle'), gameId: 'cs2', label: 'CS2'});
const getModeParams = () => ({...getPlayerParams(), defaultMode: '5v5'});

export const visits: Visits = {
  DetailedStatsByMap: {
    // The map id is unknown and the segment is empty, so the expected '5v5' matches the default
    // mode rather than any map data.
    params: () => ({...getModeParams(), mapId: 'unknown', mapSegment: {}}),
    screensBelow: [{name: 'GameStats', params: GAME_PARAMS}],
    shows: '5v5',
  },
  GameStats: [
    {
      params: () => GAME_PARAMS,
      shows: 'Recent results',
      presses: [['Saltworks', 'Total Kills']],
    },
    {params: () => ({...GAME_PARAMS, nickname: 'newcomer'})},
  ],
  PerformanceGraph: {
    params: () => ({...getPlayerParams(), defaultStatId: 'elo'}),
    shows: '30 matches',
    presses: [['All Matches', 'Compare Elo']],
  },
  SeeAllStatsByMap: {
    params: getModeParams,
    screensBelow: [{name: 'GameStats', params: GAME_PARAMS}],
    shows: 'Old Observatory',
    presses: [['Old Observatory', 'Total Kills']],
  },
};
