import {createAction} from '@reduxjs/toolkit';
import type {RootState} from '#/app/rootReducer';
import {getOwn, setOwn} from '#/core/records';
import {createDomain, emptyEntities} from '#/core/requests/createDomain';
import type {Scores} from '#/matchmaking/data/match/types';

/** The scores by round and faction. A round that nobody has typed in yet is a gap. */
export type DraftRounds = (Scores | undefined)[];

export const setManualResults = createAction(
  'setManualResults',
  (matchId: string, results: DraftRounds) => ({payload: {matchId, results}}),
);
export const removeManualResults = createAction('removeManualResults', (matchId: string) => ({
  payload: {matchId},
}));

/** Results that were entered for a match and not sent yet, by match. */
export const manualResults = createDomain('manualResults', emptyEntities<DraftRounds>(), {
  disableDefaultFailureHandler: true,
})
  .addCase(setManualResults, (state, {payload: {matchId, results}}) => {
    setOwn(state.entities, matchId, results);
  })
  .addCase(removeManualResults, (state, {payload: {matchId}}) => {
    delete state.entities[matchId];
  });

export const selectManualResults = (state: RootState, matchId: string): DraftRounds | undefined =>
  getOwn(state.manualResults.entities, matchId);
