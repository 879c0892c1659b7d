/*
 * Covers the current game's screen for several games, and the game library. A visit pairs the
 * params that open a screen with the text to wait for, and `presses` pairs a label with the text
 * that should follow it.
 */
import {GAMES, UNPLAYED_GAMES} from '#sandbox/world/story';
import type {Visits} from '../visit';

export const visits: Visits = {
  CurrentGame: [
    {
      params: () => ({id: GAMES.siege.id}),
      shows: 'Featured tournaments',
      presses: [
        ['My Tournaments', 'Finished'],
        ['Missions', 'Weekend warm-up'],
        ['Tournaments', 'All Tournaments'],
        ['Filters, 1', 'Game mode'],
      ],
    },
    {params: () => ({id: GAMES.pubgMobile.id}), shows: 'Hubs'},
    {
      params: () => ({id: GAMES.drift.id}),
      shows: GAMES.drift.name,
      presses: [['Missions', 'No missions']],
    },
    {
      // A game without tournaments covers the empty texts of tabs that the first visit finds
      // filled.
      params: () => ({id: UNPLAYED_GAMES.ironquay.id}),
      shows: 'Nothing to show at the moment',
      presses: [
        ['My Tournaments', 'No Upcoming Tournaments'],
        ['Tournaments', 'No tournaments yet.'],
      ],
    },
  ],
  GameLibrary: {shows: 'Runehold'},
};
