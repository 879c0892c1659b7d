import type {Sandbox} from '#sandbox/sandbox';
import {GAMES, playerId} from '#sandbox/world/story';
import {stageMatch, stageSubstitution} from '../matches';
import type {Visits} from '../visit';

let matchId = '';

/** A visit to a match in some state, which is over afterwards. */
const inState = (state: string, staging?: Parameters<typeof stageMatch>[2]) => ({
  params({world}: Sandbox) {
    matchId = stageMatch(world, state, staging);
    return {matchId};
  },
  leave: ({world}: Sandbox) => world.matches.finish(matchId),
});

const inSubstitution = {
  ...inState('SUBSTITUTION'),
  params({world}: Sandbox) {
    const params = stageSubstitution(world);
    matchId = params.matchId;
    return params;
  },
};

export const visits: Visits = {
  Matchroom: [
    {
      ...inState('CAPTAIN_PICK'),
      shows: 'team_demo turn to pick',
      presses: [['Pick', 'team_Jun turn to pick']],
    },
    {...inState('VOTING'), shows: 'Harbour', presses: [['Drop', 'Dropped']]},
    {...inState('CONFIGURING'), shows: 'Round 3'},
    {...inState('READY'), shows: 'Open the game'},
    {...inState('ONGOING', {mode: GAMES.ember}), shows: 'Teams'},
    {...inState('MANUAL_RESULT'), shows: 'Set result'},
    {
      ...inState('FINISHED', {mode: GAMES.siege}),
      shows: 'Finished',
      presses: [['Scoreboard', 'Kills']],
    },
    {...inSubstitution, shows: 'Choose lineup'},
  ],
  MatchroomTeam: {
    ...inState('READY'),
    params: sandbox => ({
      ...inState('READY').params(sandbox),
      teamId: `${matchId}-0`,
      label: 'team_demo',
    }),
    shows: 'demo',
  },
  SetResults: {...inState('MANUAL_RESULT'), shows: 'Round 3'},
  TeamLineup: {...inSubstitution, shows: 'Mirelle', presses: [['Mirelle', '4/5']]},
  Matches: {
    ...inState('ONGOING'),
    params: sandbox => void inState('ONGOING').params(sandbox),
    shows: 'Past',
  },
  MatchHistory: {
    params: () => ({
      data: {id: playerId('Jun'), gameId: GAMES.siege.id},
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
