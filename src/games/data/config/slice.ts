import {createAction} from '@reduxjs/toolkit';
import {createDomain, emptyEntities, setResult, storeEntity} from '#/core/requests/createDomain';
import {getGames} from './requests';
import type {GameConfiguration} from './types';

export const updateBetaConfiguration = createAction<GameConfiguration[]>('updateBetaConfiguration');

export const games = createDomain('games', emptyEntities<GameConfiguration>(), {
  disableDefaultFailureHandler: true,
})
  .addRequest(getGames, {
    success(state, action) {
      const list = Array.isArray(action.payload) ? action.payload.filter(item => item?.game) : [];
      for (const item of list) storeEntity(state, item.game, item);
      setResult(
        state,
        action,
        list.map(({game}) => game),
      );
    },
  })
  .addCase(updateBetaConfiguration, ({entities}, {payload}) => {
    if (!Array.isArray(payload)) return;
    const changes = payload.filter(
      ({game, core}) => core?.beta !== undefined && entities[game]?.beta !== core.beta,
    );
    for (const [game, beta] of new Map(changes.map(({game, core}) => [game, core?.beta]))) {
      const held = entities[game];
      // A mark is only exchanged here, never given or taken.
      if (held?.beta && beta) held.beta = beta;
    }
  });
