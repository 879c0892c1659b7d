import type {Action, UnknownAction} from '@reduxjs/toolkit';
import {buffers, type Channel, type Task} from 'redux-saga';
import {
  actionChannel,
  call,
  delay,
  fork,
  put,
  race,
  take,
  takeEvery,
  takeLatest,
} from 'redux-saga/effects';
import type {RootState} from '#/app/rootReducer';
import {selectCurrentUserId} from '#/auth/currentUser/account';
import {isRealtimeConnected} from '#/auth/realtime/edge';
import {FETCH_CURRENT_SESSION_SUCCESS} from '#/auth/session/actions';
import {RESUME_ACTIONS} from '#/core/device/resumeCount';
import {openToast} from '#/core/feedback/toasts';
import {createSelectRequestByArgs} from '#/core/requests/selectors';
import {REFETCH_AFTER_CHANGE, RequestStatus, type RequestThunk} from '#/core/requests/types';
import {isMissingRecordError} from '#/core/rest/errors';
import {RESTORED} from '#/core/store/persistence';
import {UNAUTH} from '#/core/store/session';
import {getTime, selectServerTimeNow} from '#/core/time/serverTime';
import {IN_MILLISECONDS} from '#/core/time/units';
import {runEffect, select} from '#/core/workers/effects';
import {isolateErrors, restartOnError} from '#/core/workers/errorHandling';
import {fetchAndWait} from '#/core/workers/fetchAndWait';
import {waitUntil} from '#/core/workers/waitUntil';
import type {MessageKey} from '#/l10n/sharedMessages';
import {checkConnectionWhile, refetchWhenOverdue, waitForNextPoll} from '#/matchmaking/data/worker';
import {appIcons} from '#/ui/media/appIcons';
import type {WithChampionshipId} from '../championship/types';
import {getChampionshipSubscriptionsByUser} from '../subscriptions/requests';
import {selectChampionshipSubscriptionByUserId} from '../subscriptions/selectors';
import type {ChampionshipUserArgs} from '../subscriptions/types';
import {
  championshipJoinQueueJoined,
  championshipJoinQueueLeft,
  championshipJoinQueueMatchMemberReplied,
  championshipJoinQueueMatchProposal,
  championshipJoinQueueMatchReplied,
} from './events';
import {
  acceptChampionshipJoinQueueMatch,
  getChampionshipJoinQueueEntry,
  getChampionshipJoinQueueMatch,
  joinChampionshipQueue,
  leaveChampionshipJoinQueue,
  proposalEnded,
} from './requests';
import {
  isResponsibleForFailure,
  selectAwaitedJoinQueues,
  selectIsInJoinQueue,
  selectJoinQueueEntry,
  selectJoinQueueMatch,
} from './selectors';
import {joinQueueAdded, joinQueueRemoved} from './slices';
import type {JoinQueueMatch, JoinQueueOutcome} from './types';

const OUTCOME_EVENT = championshipJoinQueueMatchReplied.dataActionType;
const ENTRY_LOADED = getChampionshipJoinQueueEntry.success.type;

/**
 * After these actions, the user might be in a queue. This includes failed joins, because the join
 * might have succeeded although its response was lost.
 */
const JOIN_ACTIONS = [
  joinChampionshipQueue.success.type,
  joinChampionshipQueue.failure.type,
  championshipJoinQueueJoined.dataActionType,
  championshipJoinQueueMatchProposal.dataActionType,
];
/** After these actions, the user might no longer be in the queue. */
const LEAVE_ACTIONS = [
  OUTCOME_EVENT,
  championshipJoinQueueLeft.dataActionType,
  leaveChampionshipJoinQueue.success.type,
  leaveChampionshipJoinQueue.failure.type,
  acceptChampionshipJoinQueueMatch.failure.type,
];

/** These actions show that the user is in a queue, even if the event for joining was missed. */
const QUEUED_ACTIONS = [ENTRY_LOADED, championshipJoinQueueMatchMemberReplied.dataActionType];

const PROPOSAL_EVENTS = [
  championshipJoinQueueMatchProposal.dataActionType,
  championshipJoinQueueMatchMemberReplied.dataActionType,
];

const SERVER_TIME_TIMEOUT_MS = 2000;

/**
 * A proposal counts as expired this long before its deadline, because the app knows the server's
 * time only to the second.
 */
const CLOCK_TOLERANCE_MS = 2000;

type QueueStatus = 'queued' | 'left' | 'unknown';

interface PendingOutcome {
  proposal: JoinQueueMatch;
  /**
   * Whether the proposed team was accepted. Undefined until the user is notified of the outcome, so
   * that a late event doesn't notify them again.
   */
  isAccepted?: boolean;
}

/** The latest proposals whose outcome event hasn't arrived yet, by championship ID. */
type PendingOutcomes = Map<string, PendingOutcome>;

/** How long ago the proposal expired. Negative while there is time left. */
const getOverdueMs = (state: RootState, proposal?: JoinQueueMatch): number =>
  selectServerTimeNow(state) - (proposal?.queueMatchTimeOut ?? Number.POSITIVE_INFINITY);

const isOverdue = (state: RootState, proposal?: JoinQueueMatch, toleranceMs = 0): boolean =>
  getOverdueMs(state, proposal) >= -toleranceMs;

/** Reads the championship ID from an event or from a request's action. */
function getChampionshipId(action: Action): string | undefined {
  const {payload, meta} = action as {
    payload?: {entity?: WithChampionshipId};
    meta?: {request?: {args?: WithChampionshipId}};
  };
  return meta?.request?.args?.championshipId ?? payload?.entity?.championshipId;
}

const putToast = (sharedMessage: MessageKey) =>
  put(openToast({sharedMessage, iconSource: appIcons.icon_check_alone, showCloseButton: true}));

/**
 * Fetches the user's tournament entry (`subscription`), which shows whether the user has joined
 * with the proposed team. Doesn't reuse a request in flight, because its response can be older than
 * the proposal's outcome.
 */
const refetchOwnSubscription = (args: ChampionshipUserArgs) =>
  fetchAndWait(getChampionshipSubscriptionsByUser, args, REFETCH_AFTER_CHANGE);

/**
 * Tells the user why the proposed team wasn't formed. The text depends on whether the user is still
 * in the queue.
 */
function* showFailureToast(args: WithChampionshipId, isOwnFault: boolean): Generator {
  if (isOwnFault) yield putToast('youDidNotAcceptInTime');
  else if (yield* select(selectJoinQueueEntry, args)) yield putToast('anotherPlayerDidNotAccept');
  else yield putToast('playerDidNotAccept');
}

function* handleOutcomeEvent(
  pendingOutcomes: PendingOutcomes,
  {payload}: UnknownAction,
): Generator {
  const outcome = (payload as {entity?: JoinQueueOutcome} | undefined)?.entity;
  const userId = yield* select(selectCurrentUserId);
  if (!outcome?.championshipId || !userId) return;
  const {championshipId} = outcome;
  const isAccepted = Boolean(outcome.matchAccepted);
  const pendingOutcome = pendingOutcomes.get(championshipId);
  pendingOutcomes.delete(championshipId);
  if (pendingOutcome?.isAccepted === isAccepted) return;
  if (pendingOutcome) pendingOutcome.isAccepted = isAccepted;
  if (isAccepted) {
    if (yield* refetchOwnSubscription({championshipId, userId})) yield putToast('joined');
    return;
  }
  // The server also reports a player as declining if the player leaves the queue or the queue
  // closes. So blame the user only if the time ran out.
  const hasTimedOut = yield* select(isOverdue, pendingOutcome?.proposal, CLOCK_TOLERANCE_MS);
  yield* showFailureToast(
    {championshipId},
    hasTimedOut && isResponsibleForFailure(outcome, userId),
  );
}

/**
 * Whether the proposal failed because the user didn't accept in time. This isn't the case if the
 * user is still in the queue or if the server has confirmed their acceptance.
 */
const selectHasMissedDeadline =
  (proposal: JoinQueueMatch, {championshipId, userId}: ChampionshipUserArgs) =>
  (state: RootState): boolean => {
    const acceptArgs = {championshipId, queueMatchId: proposal.id};
    const {status} =
      createSelectRequestByArgs(acceptChampionshipJoinQueueMatch)(state, acceptArgs) ?? {};
    return (
      isOverdue(state, proposal, CLOCK_TOLERANCE_MS) &&
      !selectJoinQueueEntry(state, {championshipId}) &&
      status !== RequestStatus.Loaded &&
      isResponsibleForFailure(proposal, userId)
    );
  };

/**
 * Finds out a proposal's outcome if the event about it was missed, and notifies the user. If the
 * user has a team now, the proposal was successful.
 */
function* findMissedOutcome(args: ChampionshipUserArgs, pendingOutcome: PendingOutcome): Generator {
  const isFetched = yield* refetchOwnSubscription(args);
  // If the outcome event arrived during the request, the user has already been notified.
  if (pendingOutcome.isAccepted !== undefined) return;
  const hasTeam = Boolean(yield* select(selectChampionshipSubscriptionByUserId, args));
  // The response "not found" means that the user has no team. After any other error, the outcome
  // remains unknown, so don't notify the user.
  const isOutcomeKnown =
    hasTeam ||
    isFetched ||
    (yield* select(selectWasNotFound(getChampionshipSubscriptionsByUser, args)));
  if (!isOutcomeKnown) return;
  pendingOutcome.isAccepted = hasTeam;
  if (hasTeam) {
    yield putToast('joined');
    return;
  }
  const hasMissedDeadline = yield* select(selectHasMissedDeadline(pendingOutcome.proposal, args));
  yield* showFailureToast(args, hasMissedDeadline);
}

const selectWasNotFound =
  <A, R>(thunk: RequestThunk<A, R>, args: A, storedRecord?: unknown) =>
  (state: RootState) => {
    const requestRecord = createSelectRequestByArgs(thunk)(state, args);
    return (
      requestRecord?.status === RequestStatus.Failed &&
      isMissingRecordError(requestRecord.error, storedRecord)
    );
  };

/**
 * Removes proposals that have expired according to the server's clock, even if no event reports
 * this. While there is a proposal, passes it to `onProposal` every second.
 */
function* removeExpiredProposals(
  args: WithChampionshipId,
  onProposal: (proposal: JoinQueueMatch) => void,
): Generator {
  const hasExpired = (state: RootState) => isOverdue(state, selectJoinQueueMatch(state, args));
  while (true) {
    onProposal(yield* waitUntil(state => selectJoinQueueMatch(state, args), '*'));
    if (yield* select(hasExpired)) {
      // Check again with the current server time, because the device's clock might have been
      // changed.
      yield race([call(() => fetchAndWait(getTime, undefined)), delay(SERVER_TIME_TIMEOUT_MS)]);
      if (yield* select(hasExpired))
        yield put(proposalEnded({championshipId: args.championshipId}));
    }
    yield race([delay(IN_MILLISECONDS.ONE_SECOND), take(OUTCOME_EVENT)]);
  }
}

/** Whether the user's entry in a queue might have changed, so that it must be refetched. */
function shouldRefetchEntry(action: Action, championshipId: string): boolean {
  if (RESUME_ACTIONS.includes(action.type)) return true;
  if (getChampionshipId(action) !== championshipId) return false;
  // Without a realtime connection, no event reports the outcome, so refetch the entry once the user
  // has accepted.
  const isAcceptedWithoutEvents =
    action.type === acceptChampionshipJoinQueueMatch.success.type && !isRealtimeConnected();
  return (
    isAcceptedWithoutEvents ||
    LEAVE_ACTIONS.includes(action.type) ||
    JOIN_ACTIONS.includes(action.type)
  );
}

/**
 * Call this if the user's queue entry no longer contains the proposal, but no event has reported
 * the outcome. Removes the proposal, and finds out the outcome.
 */
function* endMissingProposal(
  args: ChampionshipUserArgs,
  pendingOutcome: PendingOutcome,
): Generator {
  const currentProposal = yield* select(selectJoinQueueMatch, args);
  // The store might already contain the next proposal, which must not be removed.
  if (currentProposal?.id === pendingOutcome.proposal.id)
    yield put(proposalEnded({championshipId: args.championshipId}));
  yield* findMissedOutcome(args, pendingOutcome);
}

/** Refetches the user's queue entry and its proposal. Returns whether the user is still queued. */
function* refetchEntry(
  pendingOutcomes: PendingOutcomes,
  args: ChampionshipUserArgs,
): Generator<unknown, QueueStatus> {
  const {championshipId} = args;
  const previousProposalId = pendingOutcomes.get(championshipId)?.proposal.id;
  // The request fails if the user has no entry, so its success means that the user is queued.
  const isQueued = yield* fetchAndWait(getChampionshipJoinQueueEntry, args, REFETCH_AFTER_CHANGE);
  const entry = yield* select(selectJoinQueueEntry, args);
  const isEntryKnown =
    isQueued || (yield* select(selectWasNotFound(getChampionshipJoinQueueEntry, args, entry)));
  const queueMatchId = entry?.queueMatchId;

  const pendingOutcome = pendingOutcomes.get(championshipId);
  // Don't end a proposal that arrived during the request, because the response might not contain it
  // yet.
  const isOldProposal = pendingOutcome?.proposal.id === previousProposalId;
  const isProposalMissing = isOldProposal && previousProposalId !== queueMatchId;
  const isOutcomePending = pendingOutcome && pendingOutcome.isAccepted === undefined;
  if (isEntryKnown && isProposalMissing && isOutcomePending)
    yield* endMissingProposal(args, pendingOutcome);

  const hasProposal = yield* select(selectJoinQueueMatch, args);
  const hasProposalEnded =
    queueMatchId === pendingOutcomes.get(championshipId)?.proposal.id && !hasProposal;
  if (isQueued && queueMatchId && !hasProposalEnded) {
    const matchArgs = {championshipId, queueMatchId};
    const isProposalFetched = yield* fetchAndWait(getChampionshipJoinQueueMatch, matchArgs);
    return isProposalFetched ? 'queued' : 'unknown';
  }
  if (!isEntryKnown) return 'unknown';
  // If the store contains an entry although the response had none, the user has just joined.
  return isQueued || entry || hasProposal ? 'queued' : 'left';
}

function* refetchUntilLeft(
  pendingOutcomes: PendingOutcomes,
  args: ChampionshipUserArgs,
  refetchActions: Channel<Action>,
): Generator {
  let failureCount = 0;
  while (true) {
    const status = yield* refetchEntry(pendingOutcomes, args);
    if (status === 'left') return;
    failureCount = status === 'unknown' ? failureCount + 1 : 0;
    yield race([take(refetchActions), call(waitForNextPoll, failureCount, 'waiting')]);
  }
}

/**
 * Keeps the user's entry in one queue up to date until the user leaves the queue, even if events
 * are lost.
 */
function* syncQueue(pendingOutcomes: PendingOutcomes, args: ChampionshipUserArgs): Generator {
  const {championshipId} = args;
  pendingOutcomes.delete(championshipId);
  const refetchActions = yield* runEffect(
    actionChannel(
      (action: Action) => shouldRefetchEntry(action, championshipId),
      buffers.sliding(1),
    ),
  );
  const selectOverdueMs = (state: RootState): number => {
    const {proposal, isAccepted} = pendingOutcomes.get(championshipId) ?? {};
    return isAccepted === undefined ? getOverdueMs(state, proposal) : 0;
  };

  try {
    yield put(joinQueueAdded(championshipId));
    yield race([
      call(
        removeExpiredProposals,
        args,
        proposal => void pendingOutcomes.set(championshipId, {proposal}),
      ),
      call(refetchWhenOverdue, selectOverdueMs, function* triggerRefetch() {
        yield put(refetchActions, {type: 'overdue'});
      }),
      call(refetchUntilLeft, pendingOutcomes, args, refetchActions),
    ]);
    yield put(joinQueueRemoved(championshipId));
  } finally {
    refetchActions.close();
  }
}

function* syncJoinQueues(pendingOutcomes: PendingOutcomes): Generator {
  const userId = yield* select(selectCurrentUserId);
  if (!userId) return;
  const tasks = new Map<string, Task>();
  function* startSync(championshipId?: string): Generator {
    if (!championshipId || tasks.get(championshipId)?.isRunning()) return;
    tasks.set(
      championshipId,
      yield* runEffect(fork(restartOnError(syncQueue), pendingOutcomes, {championshipId, userId})),
    );
  }
  yield takeEvery(
    [...JOIN_ACTIONS, ...QUEUED_ACTIONS],
    function* startSyncForAction(action): Generator {
      const championshipId = getChampionshipId(action);
      const isProposalEvent = PROPOSAL_EVENTS.includes(action.type);
      // Ignore late events for a proposal that has already ended. Such a proposal is no longer in
      // the store.
      if (isProposalEvent && !(yield* select(selectJoinQueueMatch, {championshipId}))) return;
      yield* startSync(championshipId);
    },
  );
  yield fork(checkConnectionWhile, selectIsInJoinQueue);
  while (true) {
    for (const id of yield* select(selectAwaitedJoinQueues)) yield* startSync(id);
    yield take(RESTORED);
  }
}

/** Keeps the user's join queues up to date, and notifies the user of each proposal's outcome. */
export function* watchJoinQueueProposal(): Generator {
  const pendingOutcomes: PendingOutcomes = new Map();
  yield takeEvery(OUTCOME_EVENT, isolateErrors(handleOutcomeEvent), pendingOutcomes);
  yield takeLatest(
    [FETCH_CURRENT_SESSION_SUCCESS, UNAUTH],
    restartOnError(syncJoinQueues),
    pendingOutcomes,
  );
}
