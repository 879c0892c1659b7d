import {delay, fork, select, takeEvery, takeLatest} from 'redux-saga/effects';
import type {RootState} from '#/app/rootReducer';
import {contain} from '#/core/workers/guard';
import {putCommand} from '#/core/workers/putCommand';
import {getMatch} from '#/matchmaking/data/match/requests';
import {selectMatch} from '#/matchmaking/data/match/selectors';
import {readMatchAnew, untilMatchSettles} from '#/matchmaking/data/match/worker';
import {
  makeSelectCurrentUserMatch,
  makeSelectCurrentUserMatches,
  selectCurrentUserCheckin,
} from './currentUserSelectors';
import {userMatchesUpdated} from './events';
import {getUserMatches} from './requests';
import type {UserMatch} from './types';

/** An open room hears of a change itself, a little sooner or later than the player's list. */
const ROOM_HEARS_WITHIN_MS = 500;

const selectOwnMatches = makeSelectCurrentUserMatches();
const selectOwnMatch = makeSelectCurrentUserMatch();

/** A match without a version is a few pushed fields; one in another state has missed a push. */
function selectIsOutdated(state: RootState, matchId: string): boolean {
  const match = selectMatch(state, {matchId});
  const listed = selectOwnMatch(state, {matchId});
  return match !== undefined && (!match.version || match.state !== listed?.state);
}

function* catchUp(matchId: string): Generator {
  yield* untilMatchSettles(matchId);
  if (yield select(selectIsOutdated, matchId)) yield putCommand(getMatch({matchId}));
}

/** Bars and rooms show the match itself, which may lack what the player's own list has heard. */
function* catchUpWithList(): Generator {
  const matches = (yield select(selectOwnMatches)) as Record<string, UserMatch>;
  for (const {id} of Object.values(matches)) yield fork(catchUp, id);
}

function* takeList(): Generator {
  // It is needed whole, and the player may have accepted it on another device.
  const checkIn = (yield select(selectCurrentUserCheckin)) as UserMatch | undefined;
  if (checkIn) yield fork(readMatchAnew, checkIn.id);
  yield* catchUpWithList();
}

function* takePush(): Generator {
  yield delay(ROOM_HEARS_WITHIN_MS);
  yield* catchUpWithList();
}

/** Keeps the player's matches, as far as they are held, as their list says. */
export function* keepOwnMatches(): Generator {
  yield takeEvery(getUserMatches.success.type, contain(takeList));
  yield takeLatest(userMatchesUpdated.dataActionType, contain(takePush));
}
