import type {RootState} from '#/app/rootReducer';
import {selectCurrentUserId} from '#/auth/currentUser/account';
import {getOwn} from '#/core/records';
import {createStableSelector} from '#/core/store/createStableSelector';
import {makeEntitySelector, makeRecordPropSelector} from '#/core/store/recordStoreHelpers';
import {selectDeviceTime} from '#/core/time/serverTime';
import type {WithChampionshipId} from '../championship/types';
import type {JoinQueueMatch, JoinQueueOutcome} from './types';

export const selectJoinQueue = makeEntitySelector('championshipJoinQueue', 'championshipId');

const makeJoinQueuePropSelector = makeRecordPropSelector(selectJoinQueue);

export const selectJoinQueueNextMatchingWave = makeJoinQueuePropSelector('nextMatchingWave');
export const selectIsJoinQueueOpen = makeJoinQueuePropSelector('queueOpen');

export const selectJoinQueueEntry = makeEntitySelector(
  'championshipJoinQueueEntries',
  'championshipId',
);
export const selectJoinQueueMatch = makeEntitySelector(
  'championshipJoinQueueMatches',
  'championshipId',
);

const selectProposals = (state: RootState) => state.championshipJoinQueueMatches.entities;

/**
 * Selects the proposed teams, newest last. Doesn't check whether they have expired, because the
 * saga in `worker.ts` removes expired proposals.
 */
export const selectJoinQueueMatches = (state: RootState): JoinQueueMatch[] =>
  Object.values(selectProposals(state));

export const makeSelectJoinQueueMatches = () =>
  createStableSelector([selectProposals], proposals => Object.values(proposals));

/** Selects the time at which the proposal expires, according to the device's clock. */
export function selectProposalEnd(state: RootState, props: WithChampionshipId): number | undefined {
  const end = selectJoinQueueMatch(state, props)?.queueMatchTimeOut;
  return end ? selectDeviceTime(state, end) : undefined;
}

export const hasAcceptedProposal = ({usersResponse}: JoinQueueMatch, userId?: string): boolean =>
  getOwn(usersResponse, userId) === true;

/**
 * Whether a proposed team failed because this user declined or let the time run out. If another
 * player declined, the proposal ended early, so a user who hadn't replied yet isn't responsible.
 */
export function isResponsibleForFailure(
  {usersResponse}: JoinQueueOutcome,
  userId: string,
): boolean {
  const userResponse = getOwn(usersResponse, userId);
  if (!usersResponse || userResponse) return false;
  return userResponse === false || !Object.values(usersResponse).includes(false);
}

/** Selects the newest proposal that the user hasn't accepted yet. */
export function selectUnansweredProposal(state: RootState): JoinQueueMatch | undefined {
  const userId = selectCurrentUserId(state);
  return selectJoinQueueMatches(state)
    .filter(proposal => !hasAcceptedProposal(proposal, userId))
    .at(-1);
}

export const selectMostUrgentProposal = (state: RootState): JoinQueueMatch | undefined =>
  selectUnansweredProposal(state) ?? selectJoinQueueMatches(state).at(-1);

export const selectAwaitedJoinQueues = (state: RootState): string[] =>
  state.awaitedJoinQueues.entity;

export const selectIsInJoinQueue = (state: RootState): boolean =>
  selectAwaitedJoinQueues(state).length > 0;
