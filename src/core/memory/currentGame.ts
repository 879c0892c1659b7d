/*
 * Keeps a single game in the store: each `setCurrentGame` overwrites the previous value, and the
 * selector returns undefined as long as none has been set.
 */
import {createAction} from '@reduxjs/toolkit';
import type {RootState} from '#/app/rootReducer';
import {createDomain, createSingletonState} from '#/core/requests/createDomain';

export const setCurrentGame = createAction<string>('currentGame');

/** The game that the player opened last. */
export const currentGame = createDomain(
  'currentGame',
  createSingletonState<{currentGame?: string}>({}),
  {
    disableDefaultFailureHandler: true,
  },
).addCase(setCurrentGame, (state, {payload}) => {
  state.entity.currentGame = payload;
});

export const selectCurrentGame = (state: RootState) => state.currentGame.entity.currentGame;
