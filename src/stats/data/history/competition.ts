/*
 * Loads the matches of a competition page by page and reads single matches from the store. The
 * hook fills the store, and the selectors below look a match up by its id and pick one field, from
 * which a few derive further facts.
 */
import {createSelector} from '@reduxjs/toolkit';
import {createUseLoadMoreRequestHook} from '#/core/requests/createUseLoadMoreRequestHook';
import {createSelectEntityListByRequest} from '#/core/requests/selectors';
import {makeEntitySelector, makeRecordPropSelector} from '#/core/store/recordStoreHelpers';
import {countWins} from '#/matchmaking/data/match/results';
import type {MatchHistory} from '../types';
import {getMatchHistoryByCompetition} from './requests';

/**
 * Loads the matches of a tournament or hub. With a `playerId`, loads only that player's matches.
 */
export const useGetMatchHistoryByCompetition = createUseLoadMoreRequestHook(
  getMatchHistoryByCompetition,
  createSelectEntityListByRequest<MatchHistory>(),
);

/**
 * The base of the selectors below: finds a match in the `matchHistory` state by the `matchId` in
 * the arguments.
 */
export const selectMatch = makeEntitySelector('matchHistory', 'matchId');
const makeMatchFieldSelector = makeRecordPropSelector(selectMatch);

export const selectTeams = makeMatchFieldSelector('teams');
export const selectFinishedAt = makeMatchFieldSelector('finishedAt');
export const selectWinner = makeMatchFieldSelector('winner');
export const selectResults = makeMatchFieldSelector('results');
export const selectGame = makeMatchFieldSelector('game');
export const selectState = makeMatchFieldSelector('state');
export const selectGameModeLabel = makeMatchFieldSelector('gameModeLabel');
export const selectGameModeType = makeMatchFieldSelector('gameModeType');

/**
 * Memoized because it builds an object. Without that, each call would return a new one, and
 * components would render again although neither faction has changed.
 */
export const selectFactions = createSelector(
  [makeMatchFieldSelector('faction1'), makeMatchFieldSelector('faction2')],
  (faction1, faction2) => ({faction1, faction2}),
);
/**
 * Also false while the match or its results are absent, so false doesn't prove that more games
 * were played.
 */
export const selectIsBestOfOne = createSelector([selectResults], results => results?.length === 1);
export const selectIsFfa = createSelector([selectGameModeType], type => type === 'ffa');

/** Creates a selector for the number of games that each faction has won. */
export const makeSelectResultSummary = () =>
  createSelector([selectResults], results => results && countWins(results));
