import type {Draft} from '@reduxjs/toolkit';
import {getOwn, setOwn, shallowMerge} from '#/core/records';
import {createDomain, createSingletonState, setResult} from '#/core/requests/createDomain';
import type {PendingAction, SingletonState, SucceededAction} from '#/core/requests/types';
import {userAccountOperationFailed, userAccountOperationSuccess} from './events';
import * as requests from './requests';
import type {AccountIntegration, OperationFailure, OperationSuccess, Redirect} from './types';

type State = Draft<SingletonState<AccountIntegration>>;
type UrlField = 'gamesRedirectUrl' | 'platformsRedirectUrl';

const LINKING = ['register', 'refresh', 'updategameprofile'];
const TOKEN_EXPIRED = 'platform_user_bg5';
/** In the place of an error that a failure doesn't name. */
const UNEXPECTED = {code: 'err_g0'};

function begin({entity}: State, {meta}: PendingAction): void {
  entity.isRegistering = true;
  entity.latestCall = meta.request.id;
  delete entity.error;
}

function end({entity}: State): void {
  entity.isRegistering = false;
}

/** A late answer to an earlier call says nothing about what has begun since. */
const isLatest = ({entity}: State, {meta}: PendingAction) => entity.latestCall === meta.request.id;

function fail(state: State, action: PendingAction): void {
  if (isLatest(state, action)) end(state);
}

const reset = (field: UrlField) => (state: State) => {
  end(state);
  delete state.entity[field];
  delete state.entity.error;
};

/** An answered call leaves the operation running. */
const linking = (field: UrlField) => ({
  request: begin,
  failure: fail,
  success(state: State, action: SucceededAction<unknown, Redirect>) {
    const url = action.payload?.redirect;
    if (!url || !isLatest(state, action)) return;
    state.entity[field] = url;
    setResult(state, action, url);
  },
});

const byId = (records: {id: string}[]) => Object.fromEntries(records.map(one => [one.id, one]));

function takeSuccess(
  state: State,
  {payload: {operation, entity}}: {payload: OperationSuccess},
): void {
  if (!LINKING.includes(operation)) return;
  end(state);
  state.entity.outcome = {operation, entity};
  if (entity?.game) {
    const game = getOwn(state.entity.games, entity.game);
    if (!game) return;
    game.isRegistered = true;
  }
  if (entity?.platform && operation === 'refresh')
    delete state.entity.tokenExpired[entity.platform];
}

function takeFailure(state: State, {payload}: {payload: OperationFailure}): void {
  const {operation, type, error, entity} = payload;
  if (!LINKING.includes(operation) && operation !== 'update_stats') return;
  end(state);
  state.entity.outcome = {operation, entity, refusal: error?.code ? error : UNEXPECTED};
  if (type !== 'game' && type !== 'platform') return;
  if (error?.code === TOKEN_EXPIRED) setOwn(state.entity.tokenExpired, entity?.platform, true);
  state.entity.error = error;
}

export const accountIntegration = createDomain(
  'accountIntegration',
  createSingletonState<AccountIntegration>({
    isRegistering: false,
    games: {},
    platforms: {},
    tokenExpired: {},
  }),
  {disableDefaultFailureHandler: true},
)
  .addRequest(requests.getGames, {
    success(state, action) {
      const games = action.payload?.games?.filter(Boolean);
      if (!games) return;
      shallowMerge(state.entity.games, byId(games));
      setResult(
        state,
        action,
        games.map(({id}) => id),
      );
    },
  })
  .addRequest(requests.getPlatform, {
    success(state, action) {
      const {platform} = action.meta.request.args;
      shallowMerge(state.entity.platforms, {[platform]: action.payload});
      setResult(state, action, platform);
    },
  })
  .addRequest(requests.getPlatforms, {
    success(state, action) {
      const {platforms} = action.meta.request.args;
      shallowMerge(
        state.entity.platforms,
        byId(action.payload.filter(({id}) => platforms.includes(id))),
      );
      setResult(state, action, platforms);
    },
  })
  .addRequest(requests.deletePlatform, {
    success({entity}, {meta}) {
      delete entity.platformsRedirectUrl;
      delete entity.platforms[meta.request.args.platform];
    },
  })
  .addRequest(requests.registerGame, linking('gamesRedirectUrl'))
  .addCase(requests.registerGame.request, ({entity}) => {
    delete entity.gamesRedirectUrl;
  })
  .addRequest(requests.updateGameProfile, linking('gamesRedirectUrl'))
  .addRequest(requests.registerPlatform, linking('platformsRedirectUrl'))
  .addRequest(requests.refreshPlatform, linking('platformsRedirectUrl'))
  .addRequest(requests.redirectPlatform, {request: begin, success: false, failure: fail})
  .addRequest(requests.refreshGame, {success: false})
  .addRequest(requests.refreshElo, {success: false})
  .addRequest(requests.importElo, {success: false})
  .addRequest(requests.updateGameStats, {success: false})
  .addCase(requests.resetPlatformRegistration, reset('platformsRedirectUrl'))
  .addCase(requests.resetGameRegistration, reset('gamesRedirectUrl'))
  .addSocket(userAccountOperationSuccess.dataActionType, takeSuccess)
  .addSocket(userAccountOperationFailed.dataActionType, takeFailure);
