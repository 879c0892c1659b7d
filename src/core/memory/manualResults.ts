import {createAction} from '@reduxjs/toolkit';
import {setOwn} from '#/core/records';
import {createDomain, emptyEntities} from '#/core/requests/createDomain';

export const setManualResults = createAction(
  'setManualResults',
  (matchId: string, results: unknown[]) => ({payload: {matchId, results}}),
);
export const removeManualResults = createAction('removeManualResults', (matchId: string) => ({
  payload: {matchId},
}));

/** Results that were entered for a match and not sent yet, by match. */
export const manualResults = createDomain('manualResults', emptyEntities<unknown[]>(), {
  disableDefaultFailureHandler: true,
})
  .addCase(setManualResults, (state, {payload: {matchId, results}}) => {
    setOwn(state.entities, matchId, results);
  })
  .addCase(removeManualResults, (state, {payload: {matchId}}) => {
    delete state.entities[matchId];
  });
