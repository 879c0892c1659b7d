import type {SagaIterator} from 'redux-saga';
import {takeEvery} from 'redux-saga/effects';
import {REFETCH_AFTER_CHANGE, type SucceededAction} from '#/core/requests/types';
import {select} from '#/core/workers/effects';
import {isolateErrors} from '#/core/workers/errorHandling';
import {putThunk} from '#/core/workers/putThunk';
import {matchDemocracyUpdated} from './events';
import {getMatchDemocracy, voteMatchDemocracy} from './requests';
import {selectMatchDemocracy} from './selectors';
import {isOlderVote} from './slice';
import type {MatchDemocracy, Vote} from './types';

/**
 * Refetches a vote if an event contains an earlier round. Only the response shows whether the event
 * is late or an admin has restarted the vote.
 */
export function* watchRestartedVotes(): SagaIterator {
  yield takeEvery(
    matchDemocracyUpdated.dataActionType,
    function* refetchIfOlder({
      payload: {entity},
    }: {
      type: string;
      payload: {entity: MatchDemocracy};
    }) {
      const matchId = entity.match_id;
      const stored = yield* select(selectMatchDemocracy, {matchId});
      if (stored && isOlderVote(entity, stored))
        yield putThunk(getMatchDemocracy({matchId}, REFETCH_AFTER_CHANGE));
    },
  );
}

/**
 * Refetches the vote after the player has voted, unless an event has already shown the player's
 * choice.
 */
export function* watchCastVotes(): SagaIterator {
  const {success, failure} = voteMatchDemocracy;
  yield takeEvery(
    [success.type, failure.type],
    isolateErrors(function* refetchIfNotCounted({
      type,
      meta,
    }: SucceededAction<Vote & {matchId: string}>) {
      const {matchId, ticket, entity} = meta.request.args;
      const vote = yield* select(selectMatchDemocracy, {matchId});
      if (vote?.tickets?.[ticket]?.entities?.[entity]?.status !== 'open') return;
      // After a failure, refetch in the background. Otherwise the button would stay busy, although
      // the player can vote again.
      const isBackground = type === failure.type;
      yield putThunk(getMatchDemocracy({matchId}, {forceNew: true, isBackground}));
    }),
  );
}
