import {createAction} from '@reduxjs/toolkit';
import {getOwn} from '#/core/records';
import {storeList} from '#/core/requests/caseReducers';
import {createDomain, createEntitiesState} from '#/core/requests/createDomain';
import {getGames} from './requests';
import type {GameConfiguration} from './types';

export const updateBetaConfiguration = createAction<GameConfiguration[]>('updateBetaConfiguration');

export const games = createDomain('games', createEntitiesState<GameConfiguration>(), {
  disableDefaultFailureHandler: true,
})
  .addRequest(getGames, {success: storeList('game')})
  .addCase(updateBetaConfiguration, ({entities}, {payload}) => {
    if (!Array.isArray(payload)) return;
    const changedGames = payload.filter(
      ({game, core}) => core?.beta !== undefined && getOwn(entities, game)?.beta !== core.beta,
    );
    // If the list contains a game twice, use the last entry.
    const betaByGame = new Map(changedGames.map(({game, core}) => [game, core?.beta]));
    for (const [game, beta] of betaByGame) {
      const storedGame = getOwn(entities, game);
      // This action only replaces an existing `beta` value. It never adds or removes one.
      if (storedGame?.beta && beta) storedGame.beta = beta;
    }
  });
