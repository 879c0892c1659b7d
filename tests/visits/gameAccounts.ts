/*
 * Describes visits to the screens on which players connect game accounts.
 */
import {CHILD_GAMES, PARENT_GAME} from '#sandbox/world/games';
import {GAMES} from '#sandbox/world/story';
import type {Visits} from '../visit';

const {id: gameId, regions} = GAMES.siege;
/**
 * The same name is first awaited and then pressed, so the visit works with whichever child game
 * comes first.
 */
const child = CHILD_GAMES[0]?.shortName ?? '';

export const visits: Visits = {
  ManualRegistration: {
    params: () => ({gameId: GAMES.pubgMobile.id, isReconnect: true}),
    shows: 'Player number',
  },
  NestedRegistration: {
    params: () => ({gameId: PARENT_GAME.id}),
    shows: child,
    presses: [[child, 'Name in the game']],
  },
  SelectRegion: {
    params: () => ({gameId, regions, selectedRegion: 'EU', label: 'Region'}),
    shows: 'SEA',
    presses: [['SEA', 'Save']],
  },
};
