/*
 * Completes records that a socket event delivered with fields missing, by requesting them from the
 * server again. For entries, registrations and screening progress, a reader function compares the
 * pushed data with the stored record and returns either a request thunk or undefined. The saga
 * runs the matching reader as a selector for each event and dispatches the thunk it gets. This
 * relies on redux-saga handing an action to the reducers first, so a reader sees the state after
 * the push.
 */
import {select, takeEvery} from 'redux-saga/effects';
import type {RootState} from '#/app/rootReducer';
import {selectCurrentUserId} from '#/auth/currentUser/account';
import {type AppThunk, REFETCH_AFTER_CHANGE} from '#/core/requests/types';
import {putThunk} from '#/core/workers/putThunk';
import {selectRegistrationMode} from './championship/selectors';
import {isPartialPush} from './partialPush';
import {competitionRegistrationUpdated} from './registration/events';
import {getChampionshipRegistration} from './registration/requests';
import {selectChampionshipRegistrationById} from './registration/selectors';
import {REGISTRATION_FIELDS, type Registration} from './registration/types';
import {screeningProgressUpdated} from './screening/events';
import {getUserScreeningProgress} from './screening/requests';
import {selectChampionshipScreeningUserProgress} from './screening/selectors';
import {PROGRESS_FIELDS, type ScreeningProgress} from './screening/types';
import {
  championshipJoinedAction,
  championshipSubscriptionUpdatedAction,
  unwrapSubscription,
} from './subscriptions/events';
import {getChampionshipSubscriptionsByUser} from './subscriptions/requests';
import {selectSubscription} from './subscriptions/selectors';
import {type ParticipationMessage, SUBSCRIPTION_FIELDS} from './subscriptions/types';

type Read = AppThunk<Promise<void>> | undefined;

// The slices have stored the push by now: what is held beyond it was held before.

function readEntry(state: RootState, message: ParticipationMessage, userId: string): Read {
  const pushed = unwrapSubscription(message);
  // Without a pushed ID, the lookup gets an undefined ID, and the checks below end the read.
  const held = selectSubscription(state, {id: pushed?.id});
  // Taken from the stored entry, so that a push that omits its championship can still be
  // completed.
  const championshipId = held?.championship?.id;
  if (!pushed || !championshipId) return undefined;
  // Without its registration an easy join looks as if there were none.
  const lacksRegistration =
    !held.registration && selectRegistrationMode(state, {championshipId}) === 'EASY_JOIN';
  // SUBSCRIPTION_FIELDS does not contain the registration, so the partial check alone cannot
  // notice that it is missing. In an EASY_JOIN championship, a push with team, leader, roster and
  // status still causes a refetch while the stored entry has no registration.
  if (!lacksRegistration && !isPartialPush(pushed, held, SUBSCRIPTION_FIELDS)) return undefined;
  return getChampionshipSubscriptionsByUser({championshipId, userId}, REFETCH_AFTER_CHANGE);
}

function readRegistration(state: RootState, message: {registration?: Registration}): Read {
  const {registration} = message;
  // The stored registration names its championship `competition`. That ID becomes the
  // `championshipId` of the request.
  const held = selectChampionshipRegistrationById(state, {registrationId: registration?.id});
  const championshipId = held?.competition?.id;
  if (!registration || !championshipId || !isPartialPush(registration, held, REGISTRATION_FIELDS))
    return undefined;
  return getChampionshipRegistration(
    {championshipId, registrationId: registration.id},
    REFETCH_AFTER_CHANGE,
  );
}

function readProgress(state: RootState, pushed: ScreeningProgress, userId: string): Read {
  const {screening_id: screeningId} = pushed;
  const held = selectChampionshipScreeningUserProgress(state, {screeningId});
  // Progress that is not in the store is left alone, even if the push is partial.
  if (!held || !isPartialPush(pushed, held, PROGRESS_FIELDS)) return undefined;
  return getUserScreeningProgress({screeningId, userId}, REFETCH_AFTER_CHANGE);
}

/** Reads the rest of what was pushed in part. */
export function* watchShortPushes(): Generator {
  const follow = <M>(
    types: string[],
    choose: (state: RootState, message: M, userId: string) => Read,
  ) =>
    takeEvery(types, function* ({payload}: {type: string; payload?: M | null}): Generator {
      const userId = (yield select(selectCurrentUserId)) as string | undefined;
      // `select` calls `choose` with the state first, then the payload and the user ID. An event
      // without a payload, or one that arrives while nobody is signed in, stops here.
      const read = payload && userId && ((yield select(choose, payload, userId)) as Read);
      if (read) yield putThunk(read);
    });
  // `takeEvery` does not block, so the saga goes on to register the other two watchers.
  yield follow(
    [championshipJoinedAction.type, championshipSubscriptionUpdatedAction.type],
    readEntry,
  );
  yield follow([competitionRegistrationUpdated.dataActionType], readRegistration);
  yield follow([screeningProgressUpdated.dataActionType], readProgress);
}
