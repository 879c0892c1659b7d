import {GAMES} from '#sandbox/world/story';
import type {Visits} from '../visit';

const {id: gameId, regions} = GAMES.siege;

export const visits: Visits = {
  SelectRegion: {
    params: () => ({gameId, regions, selectedRegion: 'EU', label: 'Region'}),
    shows: 'SEA',
    presses: [['SEA', 'Save']],
  },
};
