/*
 * Keeps the state for linking games and platforms: the loaded records, the progress of the current
 * operation and its outcome. A linking request sets `isRegistering` and saves its id in
 * `latestCall`. Its response can add a URL to continue on, but the flag stays set until a socket
 * event, a failure of the latest request or a reset action clears it. Games and platforms share
 * `isRegistering`, `latestCall`, `error` and `latestResult`, so there is one current operation at
 * a time.
 */
import type {Draft} from '@reduxjs/toolkit';
import {getOwn, setOwn, shallowMerge} from '#/core/records';
import {createDomain, createSingletonState, setResult} from '#/core/requests/createDomain';
import type {PendingAction, SingletonState, SucceededAction} from '#/core/requests/types';
import {userAccountOperationFailed, userAccountOperationSuccess} from './events';
import * as requests from './requests';
import type {
  AccountIntegration,
  OperationFailure,
  OperationSuccess,
  RedirectResponse,
} from './types';

type State = Draft<SingletonState<AccountIntegration>>;
type UrlField = 'gamesRedirectUrl' | 'platformsRedirectUrl';

/**
 * The names that events use, which differ from the request names in part: the request
 * `updateGameProfile` is reported as `updategameprofile`. An event with a name that its handler
 * doesn't accept leaves the state unchanged.
 */
const LINK_OPERATIONS = ['register', 'refresh', 'updategameprofile'];
const TOKEN_EXPIRED = 'platform_user_bg5';
/** Used if an event reports a failure but doesn't name the error. */
const UNKNOWN_ERROR = {code: 'err_g0'};

/**
 * Clears the error of the previous attempt but keeps `latestResult`, which changes only when the
 * next event arrives.
 */
function startOperation({entity}: State, {meta}: PendingAction): void {
  entity.isRegistering = true;
  entity.latestCall = meta.request.id;
  delete entity.error;
}

/**
 * `latestCall` is kept, so the newest request still counts as the latest one after its operation
 * has ended.
 */
function endOperation({entity}: State): void {
  entity.isRegistering = false;
}

/**
 * Whether the response belongs to the latest request. Late responses to earlier requests must not
 * change the current operation.
 */
const isLatestCall = ({entity}: State, {meta}: PendingAction) =>
  entity.latestCall === meta.request.id;

/**
 * If request `a` fails after request `b` has started, `latestCall` is `b`, so the app keeps
 * waiting for the result of `b`.
 */
function handleCallFailure(state: State, action: PendingAction): void {
  if (isLatestCall(state, action)) endOperation(state);
}

/**
 * Removes only the URL in `field`, but the flag and the error are shared, so resetting games also
 * ends the wait for a platform, and the other way round.
 */
const createResetHandler = (field: UrlField) => (state: State) => {
  endOperation(state);
  delete state.entity[field];
  delete state.entity.error;
};

/**
 * Creates the handlers of a request that starts to link an account. A successful response doesn't
 * end the operation, because the result arrives later in an event.
 */
const createLinkHandlers = (field: UrlField) => ({
  request: startOperation,
  failure: handleCallFailure,
  // The URL is stored twice: in the entity for the redirect selectors, and as the request's
  // result, which becomes the `data` of the operation hooks. Without a URL, nothing changes and
  // the app keeps waiting for the event.
  success(state: State, action: SucceededAction<unknown, RedirectResponse>) {
    const url = action.payload?.redirect;
    if (!url || !isLatestCall(state, action)) return;
    state.entity[field] = url;
    setResult(state, action, url);
  },
});

/**
 * If two records have the same id, the later one wins.
 */
const indexById = (records: {id: string}[]) =>
  Object.fromEntries(records.map(record => [record.id, record]));

function handleOperationSuccess(
  state: State,
  {payload: {operation, entity}}: {payload: OperationSuccess},
): void {
  if (!LINK_OPERATIONS.includes(operation)) return;
  endOperation(state);
  // Stored before the game is looked up, so the result is available even if the game isn't loaded.
  state.entity.latestResult = {operation, entity};
  if (entity?.game) {
    const game = getOwn(state.entity.games, entity.game);
    if (!game) return;
    game.isRegistered = true;
  }
  // A successful refresh means that the user no longer has to sign in again on this platform.
  if (entity?.platform && operation === 'refresh')
    delete state.entity.tokenExpired[entity.platform];
}

/**
 * Also accepts `update_stats`, although a success event for it is ignored.
 */
function handleOperationFailure(state: State, {payload}: {payload: OperationFailure}): void {
  const {operation, type, error, entity} = payload;
  if (!LINK_OPERATIONS.includes(operation) && operation !== 'update_stats') return;
  endOperation(state);
  // A result without an `error` counts as a success, so a failure that has no error code gets
  // `UNKNOWN_ERROR` here.
  state.entity.latestResult = {operation, entity, error: error?.code ? error : UNKNOWN_ERROR};
  // Failures of another type are recorded in `latestResult` only and don't change `error`.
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
    // A payload without `games` sets no result. Otherwise the result is the list of ids in the
    // order of the response, and `selectGames` in `hooks.ts` turns them back into games.
    success(state, action) {
      const games = action.payload?.games?.filter(Boolean);
      if (!games) return;
      shallowMerge(state.entity.games, indexById(games));
      setResult(
        state,
        action,
        games.map(({id}) => id),
      );
    },
  })
  .addRequest(requests.getPlatform, {
    // The key comes from the request's arguments and not from the payload, so it matches the
    // stored result even if the payload is missing.
    success(state, action) {
      const {platform} = action.meta.request.args;
      shallowMerge(state.entity.platforms, {[platform]: action.payload});
      setResult(state, action, platform);
    },
  })
  .addRequest(requests.getPlatforms, {
    // The payloads are matched by their `id`, because platforms without a payload were left out
    // and positions no longer correspond to the arguments. The result still lists all requested
    // platforms.
    success(state, action) {
      const {platforms} = action.meta.request.args;
      shallowMerge(
        state.entity.platforms,
        indexById(action.payload.filter(({id}) => platforms.includes(id))),
      );
      setResult(state, action, platforms);
    },
  })
  .addRequest(requests.deletePlatform, {
    // The state doesn't record which platform the URL belongs to, so it's removed whichever
    // platform is deleted.
    success({entity}, {meta}) {
      delete entity.platformsRedirectUrl;
      delete entity.platforms[meta.request.args.platform];
    },
  })
  .addRequest(requests.registerGame, createLinkHandlers('gamesRedirectUrl'))
  .addCase(requests.registerGame.request, ({entity}) => {
    // `startOperation` doesn't touch the URL. Without this case, the page of a previously chosen
    // game would stay in the state until a response brings a new URL.
    delete entity.gamesRedirectUrl;
  })
  .addRequest(requests.updateGameProfile, createLinkHandlers('gamesRedirectUrl'))
  .addRequest(requests.registerPlatform, createLinkHandlers('platformsRedirectUrl'))
  .addRequest(requests.refreshPlatform, createLinkHandlers('platformsRedirectUrl'))
  .addRequest(requests.redirectPlatform, {
    request: startOperation,
    success: false,
    failure: handleCallFailure,
  })
  .addRequest(requests.refreshGame, {success: false})
  .addRequest(requests.refreshElo, {success: false})
  .addRequest(requests.importElo, {success: false})
  .addRequest(requests.updateGameStats, {success: false})
  .addCase(requests.resetPlatformRegistration, createResetHandler('platformsRedirectUrl'))
  .addCase(requests.resetGameRegistration, createResetHandler('gamesRedirectUrl'))
  .addSocket(userAccountOperationSuccess.dataActionType, handleOperationSuccess)
  .addSocket(userAccountOperationFailed.dataActionType, handleOperationFailure);
