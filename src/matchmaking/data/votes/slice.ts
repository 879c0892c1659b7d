import {getOwn} from '#/core/records';
import {isResponseOutdated, trackChange} from '#/core/requests/changeTracking';
import {
  createDomain,
  createEntitiesState,
  setResult,
  storeEntity,
} from '#/core/requests/createDomain';
import type {EntitiesState} from '#/core/requests/types';
import {clientTimeNow} from '#/core/time/clock';
import {matchDemocracyUpdated} from './events';
import {getMatchDemocracy, voteMatchDemocracy} from './requests';
import type {MatchDemocracy} from './types';

type VotesState = EntitiesState<MatchDemocracy | undefined>;

/**
 * Adds the time at which the turn ends. The service sends only the remaining time, which would be
 * wrong if the vote is displayed later.
 */
function addTurnEnd(vote: MatchDemocracy): MatchDemocracy {
  const remainingMs = vote.conditions?.time_left_to_vote;
  return {...vote, turnEnd: remainingMs ? clientTimeNow() + remainingMs : undefined};
}

/**
 * Whether a vote is older than the stored one. Votes have no version, but they have a `ticket`
 * number and a `round` number, which only increase.
 */
export function isOlderVote(
  {conditions}: MatchDemocracy,
  {conditions: storedConditions}: MatchDemocracy,
) {
  if (!conditions || !storedConditions) return false;
  return conditions.ticket === storedConditions.ticket
    ? conditions.round < storedConditions.round
    : conditions.ticket < storedConditions.ticket;
}

function hasBeenRequested({requests}: VotesState, matchId: string): boolean {
  const {requestId} = getMatchDemocracy.getRequestIdAndPagination({matchId});
  return getOwn(requests, requestId) !== undefined;
}

/**
 * Stores the votes on maps and locations, by match id. A player's choice appears only after an
 * event or a refetch, because the response to the choice isn't stored.
 */
export const matchDemocracies = createDomain<VotesState>('matchDemocracies', createEntitiesState())
  .addRequest(getMatchDemocracy, {
    success(state, action) {
      const {matchId} = action.meta.request.args;
      const response = action.payload;
      const newerVote =
        isResponseOutdated(state, action, matchId) && getOwn(state.entities, matchId);
      // If no event arrived during the request, store the response even if it contains an earlier
      // round. An admin might have restarted the vote.
      if (!newerVote || (response && !isOlderVote(response, newerVote))) {
        storeEntity(state, matchId, response && addTurnEnd(response));
      }
      setResult(state, action, matchId);
    },
  })
  .addRequest(voteMatchDemocracy, {success: false})
  .addSocket<{entity: MatchDemocracy}>(
    matchDemocracyUpdated.dataActionType,
    (state, {payload: {entity}}) => {
      const stored = getOwn(state.entities, entity.match_id);
      if (!hasBeenRequested(state, entity.match_id) || (stored && isOlderVote(entity, stored)))
        return;
      storeEntity(state, entity.match_id, addTurnEnd(entity));
      trackChange(state, entity.match_id);
    },
  );
