import {playerId} from '#sandbox/world/story';
import type {Visits} from '../visit';

const game = {nickname: 'Mirelle', gameId: 'cs2', label: 'CS2'};
const subject = () => ({id: playerId('Mirelle'), gameId: 'cs2', label: 'CS2'});
const inMode = () => ({...subject(), defaultMode: '5v5'});

export const visits: Visits = {
  DetailedStatsByMap: {
    params: () => ({...inMode(), mapId: 'unknown', mapSegment: {}}),
    shows: '5v5',
  },
  GameStats: {
    params: () => game,
    shows: 'Recent results',
    presses: [['Saltworks', 'Total Kills']],
  },
  PerformanceGraph: {
    params: () => ({...subject(), defaultStatId: 'elo'}),
    shows: '30 matches',
    presses: [['All Matches', 'Compare Elo']],
  },
  SeeAllStatsByMap: {
    params: inMode,
    below: [{name: 'GameStats', params: game}],
    shows: 'Old Observatory',
    presses: [['Old Observatory', 'Total Kills']],
  },
};
