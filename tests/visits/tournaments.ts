/*
 * Visits tournaments in many formats and states, and the screens that open from them. Tournaments
 * with a constant are opened by its id; the others are looked up by seed name in the sandbox's
 * world once the visit's params are computed. Nothing here changes that world, so no visit needs a
 * cleanup.
 */
import type {Sandbox} from '#sandbox/sandbox';
import {TOURNAMENTS} from '#sandbox/world/story';
import type {World} from '#sandbox/world/world';
import type {Visits} from '../visit';

/**
 * Falls back to an empty string when no seed has exactly this name, including its punctuation.
 */
const getTournamentId = (world: World, name: string) =>
  world.tournaments.getAllTournaments().find(({seed}) => seed.name === name)?.id ?? '';

export const visits: Visits = {
  Championship: [
    {
      // The last presses build on each other: 'Matches' brings up the 'Filter' button, which opens
      // the filter that contains 'Select round'.
      params: () => ({id: TOURNAMENTS.autumnClash.id}),
      shows: 'View Progress Summary',
      presses: [
        ['Schedule', 'Grand finals'],
        ['Rules', /^1\. /],
        ['Teams', 'Paper Tigers'],
        ['Standings', '1st'],
        ['Matches', 'Filter'],
        ['Filter', 'Filter by bracket'],
        ['Select round', 'Round 1'],
      ],
    },
    {
      params: ({world}) => ({id: getTournamentId(world, 'Carousel Trio I')}),
      shows: 'Round Robin',
      presses: [['Standings', 'Player']],
    },
    {
      params: () => ({id: TOURNAMENTS.emberRoyale.id}),
      shows: 'Participants',
      presses: [
        ['Standings', 'Pl Pts'],
        ['Bracket', 'Match 1'],
      ],
    },
    {params: ({world}) => ({id: getTournamentId(world, 'Early Birds')}), shows: '/ 16'},
    {
      params: ({world}) => ({id: getTournamentId(world, 'Veterans’ Night')}),
      shows: /players 40 and over/,
    },
    // Tournaments that the player can't join.
    ...[
      'Full House',
      'Lunch Break Cup',
      'Spring Invitational',
      'Top Floor',
      'The Tournament That Was Called Off Because Nobody Brought a Cable',
    ].map(name => ({
      // The name is captured now, but the id is looked up only when the visit runs, because the
      // world isn't available before.
      params: ({world}: Sandbox) => ({id: getTournamentId(world, name)}),
      shows: 'Participants',
    })),
  ],
  CountriesList: {
    params: ({world}) => ({
      championshipId: getTournamentId(world, 'Copa do Brasil'),
      label: 'Countries allowed',
    }),
    shows: 'Portugal',
  },
  EndOfTournament: {
    // Position 2 is what the screen should turn into '2nd'. The screen below shows the same
    // tournament.
    params: () => ({championshipId: TOURNAMENTS.autumnClash.id, position: 2}),
    screensBelow: [{name: 'Championship', params: {id: TOURNAMENTS.autumnClash.id}}],
    shows: '2nd',
  },
  FFAMatchRankings: {
    params: () => ({
      championshipId: TOURNAMENTS.emberRoyale.id,
      group: 1,
      round: 1,
      placement: 1,
      matchId: 'unused',
    }),
    shows: '12',
  },
  MyTournaments: {shows: TOURNAMENTS.winterCup.name},
};
