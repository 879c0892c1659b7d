import {call, put, takeEvery} from 'redux-saga/effects';
import {EventEmitterAdapter} from '#/core/host/eventEmitterAdapter';
import {hostEvents} from '#/core/host/hostEvents';
import {createPayloadedAction, type PayloadedAction} from '#/core/store/createReducer';
import {runEffect} from '#/core/workers/effects';
import {isolateErrors} from '#/core/workers/errorHandling';
import {getGames} from './api';
import {type GameConfiguration, GamesFilter} from './types';

// The legacy way to load the configuration of games, for a host application that embeds this code.
// This app uses `getGames` in `requests.ts` instead.

export const FETCH_GAMES_CONFIGURATION_REQUEST = 'FETCH_GAMES_CONFIGURATION_REQUEST';
export const FETCH_GAMES_CONFIGURATION_SUCCESS = 'FETCH_GAMES_CONFIGURATION_SUCCESS';
export const FETCH_GAMES_CONFIGURATION_FAILURE = 'FETCH_GAMES_CONFIGURATION_FAILURE';

export const fetchGameConfigurationRequest = (
  payload: GamesFilter | GamesFilter[] = GamesFilter.All,
) => ({type: FETCH_GAMES_CONFIGURATION_REQUEST, payload});
export const fetchGameConfigurationSuccess = createPayloadedAction<GameConfiguration[]>(
  FETCH_GAMES_CONFIGURATION_SUCCESS,
);
export const fetchGameConfigurationFailure = createPayloadedAction<unknown>(
  FETCH_GAMES_CONFIGURATION_FAILURE,
);

function* fetchGameConfiguration({
  payload: filter,
}: ReturnType<typeof fetchGameConfigurationRequest>): Generator {
  try {
    const {data} = yield* runEffect(call(getGames, {filter}));
    yield put(fetchGameConfigurationSuccess(data.payload));
  } catch (error) {
    yield put(fetchGameConfigurationFailure(error));
  }
}

export function* watchGames(): Generator {
  yield takeEvery(FETCH_GAMES_CONFIGURATION_REQUEST, isolateErrors(fetchGameConfiguration));
}

function emitGameConfiguration({payload}: PayloadedAction<GameConfiguration[]>): void {
  EventEmitterAdapter.emit(hostEvents.UPDATE_GAMES_CONFIGURATION, payload);
}

/** Nothing in this app starts this saga, because nothing listens for the events that it emits. */
export function* watchGameConfigurationUpdate(): Generator {
  yield takeEvery(FETCH_GAMES_CONFIGURATION_SUCCESS, isolateErrors(emitGameConfiguration));
}
