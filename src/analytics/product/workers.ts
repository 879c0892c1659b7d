import type {Action} from '@reduxjs/toolkit';
import {call, put, take, takeEvery, takeLeading} from 'redux-saga/effects';
import {selectAccount} from '#/auth/currentUser/account';
import {FETCH_CURRENT_SESSION_SUCCESS} from '#/auth/session/actions';
import type {SessionRecord} from '#/auth/session/types';
import {makeSelectExperiments} from '#/core/flags/selectors';
import {UNAUTH} from '#/core/store/session';
import {clientTimeNow} from '#/core/time/clock';
import {raceEffects, runEffect, select} from '#/core/workers/effects';
import {isolateErrors} from '#/core/workers/errorHandling';
import {keyValueStorage} from '#/platform/keyValueStorage';
import type {Properties} from '#/platform/productAnalytics';
import {
  REGISTER_DEVICE_FAILURE,
  REGISTER_DEVICE_REQUEST,
  REGISTER_DEVICE_SUCCESS,
  REMOVE_DEVICE_REQUEST,
} from '#/push/actions';
import {TRACK, track} from './actions';
import {EVENTS} from './events';
import {Mixpanel} from './mixpanel';
import {mixpanelService} from './mixpanelService';

const LAST_SEEN_KEY = 'lastSeenNewSession';
const NEW_SESSION_AFTER_MS = 7_200_000;

/** Tracks a new session if the player was last seen more than two hours ago. */
function* handleNewSession(): Generator {
  if (!(yield* select(selectAccount))) return;
  const lastSeen = yield* runEffect(call(keyValueStorage.get, LAST_SEEN_KEY));
  const now = clientTimeNow();
  if (!lastSeen || now - Number.parseInt(lastSeen, 10) > NEW_SESSION_AFTER_MS) {
    yield put(track(EVENTS.NEW_SESSION, true));
  }
  yield call(keyValueStorage.set, LAST_SEEN_KEY, String(now));
}

export function* watchAnalytics(): Generator {
  // `takeLeading` ignores actions while a check is running. Otherwise two checks could track the
  // same new session twice.
  yield takeLeading(FETCH_CURRENT_SESSION_SUCCESS, isolateErrors(handleNewSession));
}

export function getBasicTrackingData(account: SessionRecord | null): Properties {
  if (!account) return {};
  const {birthdate, flag, membership, memberships, matches_played, games} = account;
  return {
    year_of_birth: birthdate?.year || null,
    game_flag: flag,
    membership_type: membership?.type,
    memberships,
    matches_played,
    ...Object.fromEntries(
      Object.entries(games ?? {}).map(([id, game]) => [`${id}_skill_level`, game?.skill_level]),
    ),
  };
}

const selectExperiments = makeSelectExperiments();

/** Sends an event to Mixpanel. Every event contains the player's variant of each experiment. */
export function* handleTrack({payload}: ReturnType<typeof track>): Generator {
  const {eventName, isBasic, data} = payload;
  const appType = Mixpanel.getAppType();
  const account = yield* select(selectAccount);
  const experiments = yield* select(selectExperiments);
  Mixpanel.track(eventName, {
    app: appType,
    client_source: appType,
    ...(isBasic && getBasicTrackingData(account)),
    ...experiments,
    ...data,
  });
}

/** Tells Mixpanel which player has signed in. */
function handleCurrentUserAccountSet({payload}: Action & {payload: SessionRecord}): void {
  const {guid, nickname, email, confirmed_at} = payload;
  Mixpanel.identify(guid);
  Mixpanel.peopleSet({
    $email: email,
    $created: confirmed_at,
    $last_login: new Date(clientTimeNow()).toISOString(),
    $username: nickname,
    guid,
  });
  Mixpanel.register({current_user_guid: guid, current_user_nickname: nickname});
}

export function* watchAnalyticsMixpanel(): Generator {
  yield takeEvery(FETCH_CURRENT_SESSION_SUCCESS, isolateErrors(handleCurrentUserAccountSet));
  yield takeEvery(TRACK, isolateErrors(handleTrack));
}

type DeviceAction = Action & {payload: [{token: string}]};

/**
 * Sends the phone's push token to Mixpanel after the phone was registered on our server. Does
 * nothing if the registration fails or the player signs out first.
 */
function* addPushToken({payload: [{token}]}: DeviceAction): Generator {
  const {isRegistered} = yield* raceEffects({
    isRegistered: take(REGISTER_DEVICE_SUCCESS),
    isCancelled: take([REGISTER_DEVICE_FAILURE, UNAUTH]),
  });
  if (isRegistered) mixpanelService.addPushDeviceToken(token);
}

/**
 * Keeps Mixpanel's push tokens up to date, so that Mixpanel can send notifications to the phone.
 */
export function* mixpanelSaga(): Generator {
  yield takeEvery(REGISTER_DEVICE_REQUEST, isolateErrors(addPushToken));
  yield takeEvery(
    REMOVE_DEVICE_REQUEST,
    isolateErrors(({payload: [{token}]}: DeviceAction) =>
      mixpanelService.removePushDeviceToken(token),
    ),
  );
}
