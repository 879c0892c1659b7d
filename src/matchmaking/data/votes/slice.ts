import {getOwn} from '#/core/records';
import {createDomain, emptyEntities, setResult, storeEntity} from '#/core/requests/createDomain';
import {matchDemocracyUpdated} from './events';
import {getMatchDemocracy, voteMatchDemocracy} from './requests';
import type {MatchDemocracy} from './types';

/** A vote has no version, but it only goes forwards: by tickets, and in each by rounds. */
function isBehind({conditions: pushed}: MatchDemocracy, {conditions: held}: MatchDemocracy) {
  if (!pushed || !held) return false;
  return pushed.ticket === held.ticket ? pushed.round < held.round : pushed.ticket < held.ticket;
}

/** The vote of each match, by match id. A vote that is cast shows when the service pushes it. */
export const matchDemocracies = createDomain(
  'matchDemocracies',
  emptyEntities<MatchDemocracy | undefined>(),
)
  .addRequest(getMatchDemocracy, {
    success(state, action) {
      const {matchId} = action.meta.request.args;
      storeEntity(state, matchId, action.payload);
      setResult(state, action, matchId);
    },
  })
  .addRequest(voteMatchDemocracy, {success: false})
  .addSocket<{entity: MatchDemocracy}>(
    matchDemocracyUpdated.dataActionType,
    (state, {payload: {entity}}) => {
      const stored = getOwn(state.entities, entity.match_id);
      if (stored && !isBehind(entity, stored)) storeEntity(state, entity.match_id, entity);
    },
  );
