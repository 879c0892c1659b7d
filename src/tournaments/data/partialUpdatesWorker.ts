import {takeEvery} from 'redux-saga/effects';
import type {RootState} from '#/app/rootReducer';
import {selectCurrentUserId} from '#/auth/currentUser/account';
import {type AppThunk, REFETCH_AFTER_CHANGE} from '#/core/requests/types';
import {select} from '#/core/workers/effects';
import {putThunk} from '#/core/workers/putThunk';
import {selectRegistrationMode} from './championship/selectors';
import {isPartialUpdate} from './partialUpdates';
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

type RefetchThunk = AppThunk<Promise<void>> | undefined;

// The functions below run after the reducers, so the stored record already contains the fields of
// the event. The record's other fields might be outdated, so the record is refetched.

/** Returns a request for the tournament entry (`subscription`) if the event was incomplete. */
function getSubscriptionRefetch(
  state: RootState,
  message: ParticipationMessage,
  userId: string,
): RefetchThunk {
  const update = unwrapSubscription(message);
  const storedRecord = selectSubscription(state, {id: update?.id});
  const championshipId = storedRecord?.championship?.id;
  if (!update || !championshipId) return undefined;
  // In the registration mode "EASY_JOIN", the screens treat a user without a registration as not
  // joined. So refetch the entry if its registration is missing.
  const isRegistrationMissing =
    !storedRecord.registration && selectRegistrationMode(state, {championshipId}) === 'EASY_JOIN';
  if (!isRegistrationMissing && !isPartialUpdate(update, storedRecord, SUBSCRIPTION_FIELDS))
    return undefined;
  return getChampionshipSubscriptionsByUser({championshipId, userId}, REFETCH_AFTER_CHANGE);
}

/** Returns a request for the registration if the event was incomplete. */
function getRegistrationRefetch(
  state: RootState,
  message: {registration?: Registration},
): RefetchThunk {
  const {registration} = message;
  const storedRecord = selectChampionshipRegistrationById(state, {
    registrationId: registration?.id,
  });
  const championshipId = storedRecord?.competition?.id;
  if (
    !registration ||
    !championshipId ||
    !isPartialUpdate(registration, storedRecord, REGISTRATION_FIELDS)
  )
    return undefined;
  return getChampionshipRegistration(
    {championshipId, registrationId: registration.id},
    REFETCH_AFTER_CHANGE,
  );
}

function getProgressRefetch(
  state: RootState,
  update: ScreeningProgress,
  userId: string,
): RefetchThunk {
  const {screening_id: screeningId} = update;
  const storedRecord = selectChampionshipScreeningUserProgress(state, {screeningId});
  if (!storedRecord || !isPartialUpdate(update, storedRecord, PROGRESS_FIELDS)) return undefined;
  return getUserScreeningProgress({screeningId, userId}, REFETCH_AFTER_CHANGE);
}

/** Refetches records after events that contain only some of their fields. */
export function* watchPartialUpdates(): Generator {
  const refetchOn = <M>(
    types: string[],
    getRefetch: (state: RootState, message: M, userId: string) => RefetchThunk,
  ) =>
    takeEvery(types, function* ({payload}: {type: string; payload?: M | null}): Generator {
      const userId = yield* select(selectCurrentUserId);
      const refetch = payload && userId && (yield* select(getRefetch, payload, userId));
      if (refetch) yield putThunk(refetch);
    });
  yield refetchOn(
    [championshipJoinedAction.type, championshipSubscriptionUpdatedAction.type],
    getSubscriptionRefetch,
  );
  yield refetchOn([competitionRegistrationUpdated.dataActionType], getRegistrationRefetch);
  yield refetchOn([screeningProgressUpdated.dataActionType], getProgressRefetch);
}
