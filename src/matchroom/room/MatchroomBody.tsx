/*
 * Maps the state of a match to an ordered list of sections and renders them below each other. Each
 * section receives just the match id, so a new state needs no more than an entry in the table. The
 * body also watches the match state and the ticket status together, and stops taking presses for a
 * moment when either changes.
 */
import type {ComponentType} from 'react';
import {View} from 'react-native';
import {useHasJustChanged} from '#/core/hooks/useHasJustChanged';
import {useAppSelector} from '#/core/store/hooks';
import {selectMatchIsFFA, selectMatchState} from '#/matchmaking/data/match/selectors';
import type {MatchState} from '#/matchmaking/data/match/types';
import {selectMatchActiveTicket} from '#/matchmaking/data/tickets/selectors';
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

const Centered = styled.View`
  align-items: center;
  margin-top: ${sizing(17)}px;
`;

const WaitingIndicator = () => (
  <Centered>
    <LoadingDots />
  </Centered>
);

/**
 * `satisfies` rejects a component that requires more than the match id, yet keeps the exact keys,
 * from which `SectionNames` is derived.
 */
const SECTIONS = {
  admin: CallAdminButton,
  connect: MatchroomConnectButton,
  maps: MatchVotingResults,
  pick: CaptainPick,
  proposal: ManualResultsInfo,
  report: ManualResultsActions,
  substitution: MatchroomSubstitution,
  teams: MatchroomRoster,
  vote: Democracy,
  waiting: WaitingIndicator,
} satisfies Record<string, ComponentType<WithMatchId>>;

type SectionNames = (keyof typeof SECTIONS)[];

const PLAYING_SECTIONS: SectionNames = ['maps', 'connect', 'admin', 'teams'];
/**
 * The order of the names is the order on the screen. `teams` has an effect only in free-for-all
 * matches, because it is filtered out below for the others.
 */
const SECTIONS_BY_STATE: Partial<Record<MatchState, SectionNames>> = {
  SUBSTITUTION: ['substitution', 'admin'],
  CAPTAIN_PICK: ['admin', 'pick'],
  VOTING: ['admin', 'vote', 'teams'],
  CONFIGURING: ['maps', 'admin', 'waiting'],
  READY: PLAYING_SECTIONS,
  ONGOING: PLAYING_SECTIONS,
  PAUSED: PLAYING_SECTIONS,
  MANUAL_RESULT: ['proposal', 'maps', 'report', 'admin'],
  FINISHED: ['maps', 'teams'],
};

/** Shows the information and actions for the current state of the match. */
export function MatchroomBody({matchId}: WithMatchId) {
  const state = useMatchSelector(selectMatchState, matchId);
  const isFfa = useMatchSelector(selectMatchIsFFA, matchId);
  // This is undefined without an active ticket. When a ticket is opened during a match, the text
  // below goes from `ONGOING undefined` to `ONGOING open`, which counts as a move although the
  // match state is the same.
  const ticketStatus = useAppSelector(s => selectMatchActiveTicket(s, matchId)?.status);
  // All buttons move when the state changes, or when a player calls an admin. Ignore a press that
  // was meant for the button that was in the same place before.
  const haveButtonsJustMoved = useHasJustChanged(state && `${state} ${ticketStatus}`);
  if (!state) return null;
  // A state without an entry in the table still lets players call an admin.
  const sectionNames = SECTIONS_BY_STATE[state] ?? (['admin'] as SectionNames);
  return (
    // Without `collapsable={false}`, phones would insert all native views again when
    // `pointerEvents` changes.
    <View pointerEvents={haveButtonsJustMoved ? 'none' : 'auto'} collapsable={false}>
      {sectionNames
        .filter(name => name !== 'teams' || isFfa)
        .map(name => {
          // The name is the key, so a section that occurs in both the old and the new state stays
          // mounted. For example, `admin` survives the step from `VOTING` to `CONFIGURING` despite
          // its new position.
          const Section = SECTIONS[name];
          return <Section key={name} matchId={matchId} />;
        })}
    </View>
  );
}
