/*
 * Visits the match room in its successive states, and the screens around it. Most of the setup
 * happens in `params`, which stages a match in the sandbox's world and remembers its id, so that
 * `cleanUp` can delete that match. The match history and the overview stage nothing and get their
 * data directly.
 */
import type {Sandbox} from '#sandbox/sandbox';
import {GAMES, getPlayerId, makeId} from '#sandbox/world/story';
import {stageMatch, stageSubstitution} from '../stageMatch';
import type {Visits} from '../visit';

/**
 * Shared by the visits in this file that stage a match. It holds only the latest id, so a visit
 * has to be cleaned up before the next one computes its params.
 */
let matchId = '';

/** Opens a match that is in the given state, and deletes the match afterwards. */
const createMatchVisit = (state: string, staging?: Parameters<typeof stageMatch>[2]) => ({
  params({world}: Sandbox) {
    matchId = stageMatch(world, state, staging);
    return {matchId};
  },
  cleanUp: ({world}: Sandbox) => world.matches.delete(matchId),
});

/**
 * Replaces `params` but keeps the inherited `cleanUp`. This works because the new `params` stores
 * its match in the same `matchId`.
 */
const substitutionVisit = {
  ...createMatchVisit('SUBSTITUTION'),
  params({world}: Sandbox) {
    const params = stageSubstitution(world);
    matchId = params.matchId;
    return params;
  },
};

export const visits: Visits = {
  Matchroom: [
    {
      ...createMatchVisit('CAPTAIN_PICK'),
      shows: 'team_demo turn to pick',
      presses: [['Pick', 'team_Jun turn to pick']],
    },
    {...createMatchVisit('VOTING'), shows: 'Harbour', presses: [['Drop', 'Dropped']]},
    {...createMatchVisit('CONFIGURING'), shows: 'Round 3'},
    {...createMatchVisit('READY'), shows: 'Open the game'},
    {...createMatchVisit('ONGOING', {mode: GAMES.pubgMobile}), shows: 'Teams'},
    {...createMatchVisit('MANUAL_RESULT'), shows: 'Set result'},
    {
      // The scoreboard's numbers depend on the match's id.
      ...createMatchVisit('FINISHED', {mode: GAMES.siege, id: makeId(4, 0x900)}),
      shows: 'Finished',
      presses: [['Scoreboard', 'Kills']],
    },
    {...substitutionVisit, shows: 'Choose lineup'},
    {
      ...createMatchVisit('FINISHED', {
        mode: {...GAMES.pubgMobile, factions: 3},
        id: makeId(4, 0x901),
      }),
      shows: 'Finished',
      presses: [['Scoreboard', 'Placement']],
    },
  ],
  MatchroomTeam: {
    ...createMatchVisit('READY'),
    // The spread has to come first: it stages the match and sets `matchId`, which the next
    // property reads. For a match id 'm', the team id becomes 'm-0'.
    params: sandbox => ({
      ...createMatchVisit('READY').params(sandbox),
      teamId: `${matchId}-0`,
      label: 'team_demo',
    }),
    shows: 'demo',
  },
  SetResults: {...createMatchVisit('MANUAL_RESULT'), shows: 'Round 3'},
  TeamLineup: {...substitutionVisit, shows: 'Mirelle', presses: [['Mirelle', '4/5']]},
  Matches: {
    ...createMatchVisit('ONGOING'),
    // Stages a match for the list to show, but `void` drops the result, so the screen opens
    // without params. `matchId` is still set for `cleanUp`.
    params: sandbox => void createMatchVisit('ONGOING').params(sandbox),
    shows: 'Past',
  },
  MatchHistory: {
    params: () => ({
      data: {id: getPlayerId('Jun'), gameId: GAMES.siege.id},
      label: 'CS2 Match History',
    }),
    shows: 'Win',
  },
  MatchOverview: {
    params: () => ({
      teams: {faction1: {name: 'Five Alive'}, faction2: {name: 'Paper Tigers'}},
      game: GAMES.siege.name,
      championshipType: 'swiss',
      gameModeLabel: '5v5',
    }),
    shows: 'Paper Tigers',
  },
};
