import type {Action, UnknownAction} from '@reduxjs/toolkit';
import {buffers, type Channel, type Task} from 'redux-saga';
import {
  actionChannel,
  call,
  delay,
  fork,
  put,
  race,
  select,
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
import {isolateErrors, restartOnError} from '#/core/workers/errorHandling';
import {read} from '#/core/workers/read';
import {waitUntil} from '#/core/workers/waitUntil';
import type {MessageKey} from '#/l10n/sharedMessages';
import {askWhenOverdue, checkConnectionWhile, waitForTurn} from '#/matchmaking/data/worker';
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
  hasLetDown,
  selectAwaitedJoinQueues,
  selectIsInJoinQueue,
  selectJoinQueueEntry,
  selectJoinQueueMatch,
} from './selectors';
import {joinQueueAwaited, joinQueueForgotten} from './slices';
import type {JoinQueueEntry, JoinQueueMatch, JoinQueueOutcome} from './types';

const OUTCOME = championshipJoinQueueMatchReplied.dataActionType;
const ENTRY_READ = getChampionshipJoinQueueEntry.success.type;

/** After these the user may be in a queue. A join may have counted though its answer was lost. */
const JOINS = [
  joinChampionshipQueue.success.type,
  joinChampionshipQueue.failure.type,
  championshipJoinQueueJoined.dataActionType,
  championshipJoinQueueMatchProposal.dataActionType,
];
/** After these they may be out of it. */
const ENDS = [
  OUTCOME,
  championshipJoinQueueLeft.dataActionType,
  leaveChampionshipJoinQueue.success.type,
  leaveChampionshipJoinQueue.failure.type,
  acceptChampionshipJoinQueueMatch.failure.type,
];

/** These show that they are in one, of which nothing else may have been heard. */
const SIGNS = [ENTRY_READ, championshipJoinQueueMatchMemberReplied.dataActionType];

const OF_PROPOSALS = [
  championshipJoinQueueMatchProposal.dataActionType,
  championshipJoinQueueMatchMemberReplied.dataActionType,
];

const CLOCK_ANSWER_MS = 2000;

/** The server tells its time in whole seconds: what it ends may seem to have some time left. */
const CLOCK_ERROR_MS = 2000;

interface Seen {
  proposal: JoinQueueMatch;
  /** The outcome, where the user knows it before it is pushed. */
  isAccepted?: boolean;
}

/** By championship, the proposals whose outcome has yet to be pushed, as they were last seen. */
type Untold = Map<string, Seen>;

/** For how long its time has been up. */
const overdueFor = (state: RootState, proposal?: JoinQueueMatch): number =>
  selectServerTimeNow(state) - (proposal?.queueMatchTimeOut ?? Number.POSITIVE_INFINITY);

const isOverdue = (state: RootState, proposal?: JoinQueueMatch, error = 0): boolean =>
  overdueFor(state, proposal) >= -error;

/** Of a push or of a command. */
function championshipOf(action: Action): string | undefined {
  const {payload, meta} = action as {
    payload?: {entity?: WithChampionshipId};
    meta?: {request?: {args?: WithChampionshipId}};
  };
  return meta?.request?.args?.championshipId ?? payload?.entity?.championshipId;
}

const toast = (sharedMessage: MessageKey) =>
  put(openToast({sharedMessage, iconSource: appIcons.icon_check_alone, showCloseButton: true}));

/** Who has just heard how a proposal ended takes no answer from before that. */
const readOwnEntry = (by: ChampionshipUserArgs) =>
  read(getChampionshipSubscriptionsByUser, by, REFETCH_AFTER_CHANGE);

/** The slices have seen the outcome: an entry that is left is one that waits on. */
function* tellRefusal(by: WithChampionshipId, isOwnFault: boolean): Generator {
  if (isOwnFault) yield toast('youDidNotAcceptInTime');
  else if (yield select(selectJoinQueueEntry, by)) yield toast('anotherPlayerDidNotAccept');
  else yield toast('playerDidNotAccept');
}

function* tellPushedOutcome(untold: Untold, {payload}: UnknownAction): Generator {
  const outcome = (payload as {entity?: JoinQueueOutcome} | undefined)?.entity;
  const userId = (yield select(selectCurrentUserId)) as string | undefined;
  if (!outcome?.championshipId || !userId) return;
  const {championshipId, matchAccepted} = outcome;
  const last = untold.get(championshipId);
  untold.delete(championshipId);
  if (last?.isAccepted === Boolean(matchAccepted)) return;
  if (last) last.isAccepted = Boolean(matchAccepted);
  // Who leaves the queue, or is out of it as it closes, counts as declining too.
  const isDue = (yield select(isOverdue, last?.proposal, CLOCK_ERROR_MS)) as boolean;
  if (!matchAccepted) yield* tellRefusal({championshipId}, isDue && hasLetDown(outcome, userId));
  else if (yield* readOwnEntry({championshipId, userId})) yield toast('joined');
}

/**
 * Whether the time to answer has run out on a user who hasn't. Who still queues has let nobody down, and an
 * acceptance may not have been told.
 */
const hasRunOut =
  (proposal: JoinQueueMatch, {championshipId, userId}: ChampionshipUserArgs) =>
  (state: RootState): boolean => {
    const accepted = {championshipId, queueMatchId: proposal.id};
    const {status} =
      createSelectRequestByArgs(acceptChampionshipJoinQueueMatch)(state, accepted) ?? {};
    return (
      isOverdue(state, proposal, CLOCK_ERROR_MS) &&
      !selectJoinQueueEntry(state, {championshipId}) &&
      status !== RequestStatus.Loaded &&
      hasLetDown(proposal, userId)
    );
  };

/** An outcome that wasn't heard shows in whether the user has a team now. */
function* tellMissedOutcome(by: ChampionshipUserArgs, seen: Seen): Generator {
  const isAnswered = yield* readOwnEntry(by);
  // It may have been pushed meanwhile.
  if (seen.isAccepted !== undefined) return;
  if (yield select(selectChampionshipSubscriptionByUserId, by)) {
    seen.isAccepted = true;
    yield toast('joined');
    // That there is none is an answer too; a lost network is none, and no reason to report a refusal.
  } else if (isAnswered || (yield select(hadNone(getChampionshipSubscriptionsByUser, by)))) {
    seen.isAccepted = false;
    yield* tellRefusal(by, (yield select(hasRunOut(seen.proposal, by))) as boolean);
  }
}

const hadNone =
  <A, R>(thunk: RequestThunk<A, R>, args: A, held?: unknown) =>
  (state: RootState) => {
    const record = createSelectRequestByArgs(thunk)(state, args);
    return record?.status === RequestStatus.Failed && isMissingRecordError(record.error, held);
  };

/** Takes a proposal away when its time is up by the server's clock, whatever is heard of it. */
function* endProposalsInTime(
  by: WithChampionshipId,
  onSeen: (proposal: JoinQueueMatch) => void,
): Generator {
  const isOver = (state: RootState) => isOverdue(state, selectJoinQueueMatch(state, by));
  while (true) {
    yield call(waitUntil, state => selectJoinQueueMatch(state, by), '*');
    onSeen((yield select(selectJoinQueueMatch, by)) as JoinQueueMatch);
    if (yield select(isOver)) {
      // The phone's clock may have been set since the two were last compared.
      yield race([call(() => read(getTime, undefined)), delay(CLOCK_ANSWER_MS)]);
      if (yield select(isOver)) yield put(proposalEnded({championshipId: by.championshipId}));
    }
    yield race([delay(IN_MILLISECONDS.ONE_SECOND), take(OUTCOME)]);
  }
}

/** Keeps the user's place in one queue true until they are out of it, also when no push arrives. */
function* followQueue(untold: Untold, by: ChampionshipUserArgs): Generator {
  const {championshipId} = by;
  untold.delete(championshipId);
  /** The client's own tries would come on top of each turn. */
  const once = {...by, retries: 0};
  const isReason = (action: Action) =>
    RESUME_ACTIONS.includes(action.type) ||
    (championshipOf(action) === championshipId &&
      (ENDS.includes(action.type) ||
        JOINS.includes(action.type) ||
        (action.type === acceptChampionshipJoinQueueMatch.success.type && !isRealtimeConnected())));
  const reasons = (yield actionChannel(isReason, buffers.sliding(1))) as Channel<Action>;
  const selectOverdue = (state: RootState): number => {
    const {proposal, isAccepted} = untold.get(championshipId) ?? {};
    return isAccepted === undefined ? overdueFor(state, proposal) : 0;
  };

  function* follow(): Generator {
    for (let failures = 0; ; ) {
      // What is proposed while the entry is on its way is newer than the entry.
      const asked = untold.get(championshipId)?.proposal.id;
      const isQueued = yield* read(getChampionshipJoinQueueEntry, once);
      const entry = (yield select(selectJoinQueueEntry, by)) as JoinQueueEntry | undefined;
      let isKnown = isQueued || (yield select(hadNone(getChampionshipJoinQueueEntry, once, entry)));
      const queueMatchId = entry?.queueMatchId;

      const last = untold.get(championshipId);
      const isOut = last?.proposal.id === asked && asked !== queueMatchId;
      if (isKnown && last && last.isAccepted === undefined && isOut) {
        // The next team may be shown by now.
        const shown = (yield select(selectJoinQueueMatch, by)) as JoinQueueMatch | undefined;
        if (shown?.id === last.proposal.id) yield put(proposalEnded({championshipId}));
        yield* tellMissedOutcome(by, last);
      }
      const isShown = yield select(selectJoinQueueMatch, by);
      const isEnded = queueMatchId === untold.get(championshipId)?.proposal.id && !isShown;
      if (isQueued && queueMatchId && !isEnded) {
        isKnown = yield* read(getChampionshipJoinQueueMatch, {championshipId, queueMatchId});
      }
      // A join may have overtaken the answer that there is no entry.
      if (isKnown && !isQueued && !entry && !isShown) return;

      failures = isKnown ? 0 : failures + 1;
      yield race([take(reasons), call(waitForTurn, failures, 'waiting')]);
    }
  }

  try {
    yield put(joinQueueAwaited(championshipId));
    yield race([
      call(endProposalsInTime, by, proposal => void untold.set(championshipId, {proposal})),
      call(askWhenOverdue, selectOverdue, function* ask() {
        yield put(reasons, {type: 'overdue'});
      }),
      call(follow),
    ]);
    yield put(joinQueueForgotten(championshipId));
  } finally {
    reasons.close();
  }
}

function* followJoinQueues(untold: Untold): Generator {
  const userId = (yield select(selectCurrentUserId)) as string | undefined;
  if (!userId) return;
  const tasks = new Map<string, Task>();
  function* follow(championshipId?: string): Generator {
    if (!championshipId || tasks.get(championshipId)?.isRunning()) return;
    tasks.set(
      championshipId,
      (yield fork(restartOnError(followQueue), untold, {championshipId, userId})) as Task,
    );
  }
  yield takeEvery([...JOINS, ...SIGNS], function* followNamed(action): Generator {
    const championshipId = championshipOf(action);
    const isOfProposal = OF_PROPOSALS.includes(action.type);
    // What is still heard of one that is settled is no sign: the store hasn't taken it.
    if (isOfProposal && !(yield select(selectJoinQueueMatch, {championshipId}))) return;
    yield* follow(championshipId);
  });
  yield fork(checkConnectionWhile, selectIsInJoinQueue);
  while (true) {
    for (const id of (yield select(selectAwaitedJoinQueues)) as string[]) yield* follow(id);
    yield take(RESTORED);
  }
}

/** Finds the teams that are proposed to the user, and tells how each proposal has ended. */
export function* watchJoinQueueProposal(): Generator {
  const untold: Untold = new Map();
  yield takeEvery(OUTCOME, isolateErrors(tellPushedOutcome), untold);
  yield takeLatest(
    [FETCH_CURRENT_SESSION_SUCCESS, UNAUTH],
    restartOnError(followJoinQueues),
    untold,
  );
}
