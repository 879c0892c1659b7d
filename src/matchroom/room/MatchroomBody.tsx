import type {ComponentType} from 'react';
import {selectMatchIsFFA, selectMatchState} from '#/matchmaking/data/match/selectors';
import type {MatchState} from '#/matchmaking/data/match/types';
import {LoadingDots} from '#/ui/progress/LoadingDots';
import styled from '#/ui/theme/styled';
import {sizing} from '#/ui/theme/tokens';
import {CallAdminButton} from '../admin/CallAdminButton';
import {MatchroomConnectButton} from '../connect/MatchroomConnectButton';
import {MatchroomSubstitution} from '../lineup/MatchroomSubstitution';
import {CaptainPick} from '../pick/CaptainPick';
import {ManualResultsActions} from '../results/ManualResultsActions';
import {ManualResultsInfo} from '../results/ManualResultsInfo';
import {useMatchSelector, type WithMatchId} from '../shared/useMatchSelector';
import {Democracy} from '../vote/Democracy';
import {MatchVotingResults} from '../vote/MatchVotingResults';
import {MatchroomRoster} from './MatchroomRoster';

const Centred = styled.View`
  align-items: center;
  margin-top: ${sizing(17)}px;
`;

const Waiting = () => (
  <Centred>
    <LoadingDots />
  </Centred>
);

const VIEWS = {
  admin: CallAdminButton,
  connect: MatchroomConnectButton,
  maps: MatchVotingResults,
  pick: CaptainPick,
  proposal: ManualResultsInfo,
  report: ManualResultsActions,
  substitution: MatchroomSubstitution,
  teams: MatchroomRoster,
  vote: Democracy,
  waiting: Waiting,
} satisfies Record<string, ComponentType<WithMatchId>>;

type Body = (keyof typeof VIEWS)[];

const PLAYING: Body = ['maps', 'connect', 'admin', 'teams'];
const BODIES: Partial<Record<MatchState, Body>> = {
  SUBSTITUTION: ['substitution', 'admin'],
  CAPTAIN_PICK: ['admin', 'pick'],
  VOTING: ['admin', 'vote', 'teams'],
  CONFIGURING: ['maps', 'admin', 'waiting'],
  READY: PLAYING,
  ONGOING: PLAYING,
  PAUSED: PLAYING,
  MANUAL_RESULT: ['proposal', 'maps', 'report', 'admin'],
  FINISHED: ['maps', 'teams'],
};

/** What there is to see and do in the state that the match is in. */
export function MatchroomBody({matchId}: WithMatchId) {
  const state = useMatchSelector(selectMatchState, matchId);
  const isFfa = useMatchSelector(selectMatchIsFFA, matchId);
  if (!state) return null;
  return (BODIES[state] ?? (['admin'] as Body))
    .filter(name => name !== 'teams' || isFfa)
    .map(name => {
      const View = VIEWS[name];
      return <View key={name} matchId={matchId} />;
    });
}
