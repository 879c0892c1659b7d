import {createSelector} from '@reduxjs/toolkit';
import {createUseLoadMoreRequestHook} from '#/core/requests/createUseLoadMoreRequestHook';
import {createSelectEntityListByRequest} from '#/core/requests/selectors';
import {makeEntitySelector, makeRecordPropSelector} from '#/core/store/recordStoreHelpers';
import {countWins} from '#/matchmaking/data/match/results';
import type {MatchHistory} from '../types';
import {getMatchHistoryByCompetition} from './requests';

/** The matches that somebody has played in one tournament or hub. */
export const useGetMatchHistoryByCompetition = createUseLoadMoreRequestHook(
  getMatchHistoryByCompetition,
  createSelectEntityListByRequest<MatchHistory>(),
);

export const selectMatch = makeEntitySelector('matchHistory', 'matchId');
const field = makeRecordPropSelector(selectMatch);

export const selectTeams = field('teams');
export const selectFinishedAt = field('finishedAt');
export const selectWinner = field('winner');
export const selectResults = field('results');
export const selectGame = field('game');
export const selectState = field('state');
export const selectGameModeLabel = field('gameModeLabel');
export const selectGameModeType = field('gameModeType');

export const selectFactions = createSelector(
  [field('faction1'), field('faction2')],
  (faction1, faction2) => ({faction1, faction2}),
);
export const selectIsBestOfOne = createSelector([selectResults], results => results?.length === 1);
export const selectIsFfa = createSelector([selectGameModeType], type => type === 'ffa');

/** How many games each faction has won. */
export const makeSelectResultSummary = () =>
  createSelector([selectResults], results => results && countWins(results));
