import {getOwn, setOwn} from '#/core/records';
import {createDomain, emptyEntities, setResult, storeEntity} from '#/core/requests/createDomain';
import type {EntitiesState} from '#/core/requests/types';
import {matchDemocracyUpdated} from './events';
import {getMatchDemocracy, voteMatchDemocracy} from './requests';
import type {MatchDemocracy} from './types';

interface VotesState extends EntitiesState<MatchDemocracy | undefined> {
  /** For each vote that has been asked for: whether a push has come since it last was. */
  isOvertaken: Record<string, boolean>;
}

/** A vote has no version, but it only goes forwards: by tickets, and in each by rounds. */
function isBehind({conditions: pushed}: MatchDemocracy, {conditions: held}: MatchDemocracy) {
  if (!pushed || !held) return false;
  return pushed.ticket === held.ticket ? pushed.round < held.round : pushed.ticket < held.ticket;
}

/** The vote of each match, by match id. A vote that is cast shows when the service pushes it. */
export const matchDemocracies = createDomain<VotesState>('matchDemocracies', {
  ...emptyEntities(),
  isOvertaken: {},
})
  .addRequest(getMatchDemocracy, {
    request(state, {meta}) {
      setOwn(state.isOvertaken, meta.request.args.matchId, false);
    },
    success(state, action) {
      const {matchId} = action.meta.request.args;
      const answer = action.payload;
      const pushed = getOwn(state.isOvertaken, matchId) && getOwn(state.entities, matchId);
      // Any other answer holds, also one that goes back: a restarted match votes anew.
      if (!pushed || (answer && !isBehind(answer, pushed))) storeEntity(state, matchId, answer);
      setResult(state, action, matchId);
    },
  })
  .addRequest(voteMatchDemocracy, {success: false})
  .addSocket<{entity: MatchDemocracy}>(
    matchDemocracyUpdated.dataActionType,
    (state, {payload: {entity}}) => {
      const stored = getOwn(state.entities, entity.match_id);
      const isAskedFor = getOwn(state.isOvertaken, entity.match_id) !== undefined;
      if (!isAskedFor || (stored && isBehind(entity, stored))) return;
      storeEntity(state, entity.match_id, entity);
      setOwn(state.isOvertaken, entity.match_id, true);
    },
  );
