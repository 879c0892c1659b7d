import type {RootState} from '#/app/rootReducer';
import {selectCurrentUserId} from '#/auth/currentUser/account';
import {getOwn} from '#/core/records';
import {makeDerivedRecordSelector} from '#/core/store/recordStoreHelpers';
import type {MatchSelectorArgs} from '#/matchmaking/data/match/selectors';

export const selectMatchDemocracy = (state: RootState, {matchId}: MatchSelectorArgs) =>
  getOwn(state.matchDemocracies.entities, matchId);

const select = makeDerivedRecordSelector(selectMatchDemocracy);

export const selectConditions = select(vote => vote.conditions);
export const selectAction = select(vote => vote.conditions?.action);
export const selectRound = select(vote => vote.conditions?.round);
export const selectTicket = select(vote => vote.conditions?.ticket);
export const selectTimeLeftToVote = select(vote => vote.conditions?.time_left_to_vote);
export const selectVoteTurnEnd = select(vote => vote.turnEnd);
export const selectTurnToVote = select(vote => vote.conditions?.turn_to_vote);
export const selectIsVotingComplete = select(vote => vote.vote_complete);
export const selectCurrentTicket = select(
  ({tickets, conditions}) => conditions && tickets?.[conditions.ticket],
);
export const selectFirstVoterTicket = select(({tickets}) =>
  tickets?.find(ticket => ticket.entity_type === 'first_voter'),
);
export const selectCurrentVoters = select(({voters = {}, conditions}) =>
  getOwn(voters, conditions?.turn_to_vote),
);

export const selectVoteEntities = (state: RootState, args: MatchSelectorArgs) =>
  selectCurrentTicket(state, args)?.entities;

export const selectUserIsVoter = (
  state: RootState,
  args: MatchSelectorArgs & {userId: string},
): boolean =>
  Object.values(selectMatchDemocracy(state, args)?.voters ?? {}).some(ids =>
    ids?.includes(args.userId),
  );

export function selectIsCurrentUsersTurnToVote(state: RootState, matchId: string) {
  const userId = selectCurrentUserId(state);
  return userId ? selectCurrentVoters(state, {matchId})?.includes(userId) : undefined;
}
