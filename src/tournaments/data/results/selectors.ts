/*
 * Reads championship results from the Redux store, either all entries or the one of a given
 * championship.
 */
import type {RootState} from '#/app/rootReducer';
import {makeEntitySelector} from '#/core/store/recordStoreHelpers';

export const selectChampionshipResults = (state: RootState) => state.championshipResults.entities;
export const selectChampionshipResult = makeEntitySelector('championshipResults', 'championshipId');
