/*
 * Reads a match's vote from the store for the voting screens and the worker. Most selectors derive
 * one value from the record that `selectMatchDemocracy` finds by match id, and the later ones
 * combine the current step with the voters.
 */
import type {RootState} from '#/app/rootReducer';
import {selectCurrentUserId} from '#/auth/currentUser/account';
import {getOwn} from '#/core/records';
import {makeDerivedRecordSelector} from '#/core/store/recordStoreHelpers';
import type {MatchSelectorArgs} from '#/matchmaking/data/match/selectors';

/** Returns the vote on the maps and locations of a match. */
export const selectMatchDemocracy = (state: RootState, {matchId}: MatchSelectorArgs) =>
  getOwn(state.matchDemocracies.entities, matchId);

const createVoteSelector = makeDerivedRecordSelector(selectMatchDemocracy);

export const selectConditions = createVoteSelector(vote => vote.conditions);
export const selectAction = createVoteSelector(vote => vote.conditions?.action);
export const selectRound = createVoteSelector(vote => vote.conditions?.round);
/** Returns the index of the current step. The service calls the steps of a vote "tickets". */
export const selectTicket = createVoteSelector(vote => vote.conditions?.ticket);
/**
 * This is the remaining time at the moment the service sent the vote, and it doesn't count down in
 * the store. Use `selectVoteTurnEnd` for countdowns.
 */
export const selectTimeLeftToVote = createVoteSelector(vote => vote.conditions?.time_left_to_vote);
export const selectVoteTurnEnd = createVoteSelector(vote => vote.turnEnd);
export const selectTurnToVote = createVoteSelector(vote => vote.conditions?.turn_to_vote);
export const selectIsVotingComplete = createVoteSelector(vote => vote.vote_complete);
/**
 * If `conditions.ticket` is 1, this returns `tickets[1]`. The check is on `conditions` rather than
 * on the index, because 0 is a valid step.
 */
export const selectCurrentTicket = createVoteSelector(
  ({tickets, conditions}) => conditions && tickets?.[conditions.ticket],
);
export const selectFirstVoterTicket = createVoteSelector(({tickets}) =>
  tickets?.find(ticket => ticket.entity_type === 'first_voter'),
);
/**
 * If `turn_to_vote` is `faction1`, this returns the user ids listed under `faction1`.
 */
export const selectCurrentVoters = createVoteSelector(({voters = {}, conditions}) =>
  getOwn(voters, conditions?.turn_to_vote),
);

export const selectVoteEntities = (state: RootState, args: MatchSelectorArgs) =>
  selectCurrentTicket(state, args)?.entities;

/**
 * Searches the voters of both factions, regardless of whose turn it is. A faction's list can be
 * null.
 */
export const selectUserIsVoter = (
  state: RootState,
  args: MatchSelectorArgs & {userId: string},
): boolean =>
  Object.values(selectMatchDemocracy(state, args)?.voters ?? {}).some(ids =>
    ids?.includes(args.userId),
  );

/**
 * Returns `undefined` rather than `false` if nobody is signed in or the current voters aren't
 * known.
 */
export function selectIsCurrentUsersTurnToVote(state: RootState, matchId: string) {
  const userId = selectCurrentUserId(state);
  return userId ? selectCurrentVoters(state, {matchId})?.includes(userId) : undefined;
}
