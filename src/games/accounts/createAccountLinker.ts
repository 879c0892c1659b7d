import type {RootState} from '#/app/rootReducer';
import {selectConnectedGames, selectIsPlatformRegistered} from '#/auth/currentUser/games';
import {getOwn} from '#/core/records';
import type {useAppDispatch} from '#/core/store/hooks';
import {clientTimeNow} from '#/core/time/clock';
import {
  getGames,
  redirectPlatform,
  refreshPlatform,
  registerGame,
  registerPlatform,
  resetGameRegistration,
  resetPlatformRegistration,
  resultMissed,
  updateGameProfile,
} from '#/games/data/accounts/requests';
import {
  selectGame,
  selectGameRedirect,
  selectIsTokenExpiredForPlatform,
  selectLatestResult,
  selectPlatformRedirectUrl,
} from '#/games/data/accounts/selectors';
import type {GameOperation, OperationError, OperationResult} from '#/games/data/accounts/types';
import {parseSignInReply} from './parseSignInReply';
import {signInPage as systemPage} from './signInPage';

/**
 * The service reports the result of linking in an event. In case that event was missed, the account
 * is refetched after each of these delays. After the last delay, the spinner stops.
 */
const CHECK_DELAYS_MS = [10_000, 15_000, 20_000];

/**
 * How long the app still accepts the sign-in page's reply after the page was closed. On Android,
 * the reply can arrive that late.
 */
const MAX_REPLY_AGE_MS = 60_000;

export interface GameLink extends GameOperation {
  isReconnect?: boolean;
}

/**
 * A sign-in to a gaming platform. `nextLink` is the game to link afterward. If neither `nextLink`
 * nor `isFirstSignIn` is set, the player is renewing an expired sign-in.
 */
type PlatformSignIn = {platform: string; nextLink?: GameLink; isFirstSignIn?: boolean};

/**
 * The current step of the linker. A sign-in requests the URL of the platform's page
 * (`requestingPage`), shows that page (`onPage`) and sends the page's reply to the service
 * (`sendingReply`). In `leftPage`, the page was closed, but a late reply is still accepted.
 */
type LinkStage =
  | {name: 'idle'}
  | ({
      name: 'requestingPage' | 'onPage' | 'leftPage' | 'sendingReply';
      wasSignedIn: boolean;
      leftAt?: number;
    } & PlatformSignIn)
  /**
   * In `linkingGame`, the account is refetched if no result arrives in time. In `awaitingResult`,
   * the linker just waits, because the player continues in the game's own app or another linker has
   * started.
   */
  | {name: 'linkingGame' | 'awaitingResult'; link: GameLink; wasLinked: boolean};

type SignInStage = Exclude<LinkStage, {name: 'idle'} | {link: GameLink}>;
type GameLinkStage = Extract<LinkStage, {link: GameLink}>;

/** In these stages, an event should arrive soon. If none arrives, the account is refetched. */
const STAGES_WITH_RESULT_CHECKS: LinkStage['name'][] = [
  'requestingPage',
  'leftPage',
  'sendingReply',
  'linkingGame',
];

export interface LinkListeners {
  onError?(error: OperationError): void;
  onLinked?(): void;
  /** Called if the player must continue in the game's own app. The URL opens that app. */
  onGameUrl?(url: string): void;
}

interface LinkStore {
  getState(): RootState;
  dispatch: ReturnType<typeof useAppDispatch>;
  subscribe(listener: () => void): () => void;
}

/**
 * Maps each store to the linker that started last. Only that linker can change the spinner and the
 * sign-in URL, because the store has only one of each.
 */
const owners = new WeakMap<LinkStore, {yieldOwnership(): void}>();

const isSignedIn = (
  state: RootState,
  {platform, nextLink, isFirstSignIn}: PlatformSignIn,
): boolean =>
  nextLink || isFirstSignIn
    ? selectIsPlatformRegistered(state, platform)
    : !selectIsTokenExpiredForPlatform(state, {platform});

/**
 * Creates an object that links a player's game account or platform account. The service's response,
 * the sign-in page's reply and the event with the result can arrive in any order. Therefore, the
 * linker watches the store until it contains the result or the linked account.
 */
export function createAccountLinker(
  store: LinkStore,
  signInPage = systemPage,
  checkDelays = CHECK_DELAYS_MS,
) {
  const {dispatch} = store;
  let stage: LinkStage = {name: 'idle'};
  let listeners: LinkListeners = {};
  let lastHandledResult: OperationResult | undefined;
  let checkTimer: ReturnType<typeof setTimeout> | undefined;
  let unsubscribers: (() => void)[] = [];
  /** Closes the sign-in page's window if it is still empty. */
  let closeEmptyWindow = () => {};

  function setStage(nextStage: LinkStage): void {
    if (stage.name === 'onPage' && nextStage.name !== 'leftPage') signInPage.close();
    if (stage.name === 'requestingPage' && nextStage.name !== 'onPage') closeEmptyWindow();
    stage = nextStage;
    clearTimeout(checkTimer);
    if (STAGES_WITH_RESULT_CHECKS.includes(nextStage.name)) scheduleResultChecks(checkDelays);
    if (nextStage.name === 'idle') for (const stop of unsubscribers.splice(0)) stop();
  }

  function scheduleResultChecks([delay, ...nextDelays]: readonly number[]): void {
    checkTimer = setTimeout(() => {
      dispatch(resultMissed());
      if (nextDelays.length) scheduleResultChecks(nextDelays);
      else stopSpinner();
    }, delay);
  }

  const self = {yieldOwnership};
  const isOwner = () => owners.get(store) === self;

  function stopSpinner(): void {
    if (isOwner()) dispatch(resetPlatformRegistration());
  }

  /**
   * Called when another linker starts. If this linker is linking a game, it still waits for the
   * result.
   */
  function yieldOwnership(): void {
    setStage('link' in stage ? {...stage, name: 'awaitingResult'} : {name: 'idle'});
  }

  function cancel(): void {
    if (stage.name === 'idle') return;
    setStage({name: 'idle'});
    stopSpinner();
  }

  function start(firstStage: LinkStage, newListeners: LinkListeners): void {
    setStage({name: 'idle'});
    if (!isOwner()) owners.get(store)?.yieldOwnership();
    owners.set(store, self);
    // Remove the URLs and errors of earlier operations from the store.
    dispatch(resetPlatformRegistration());
    dispatch(resetGameRegistration());
    lastHandledResult = selectLatestResult(store.getState());
    listeners = newListeners;
    setStage(firstStage);
    unsubscribers = [store.subscribe(handleStoreChange), signInPage.onUrl(handleReply)];
  }

  const isLinked = ({game}: GameLink) =>
    Boolean(getOwn(selectConnectedGames(store.getState()), game));

  function linkGame(link: GameLink, newListeners: LinkListeners): void {
    const {isReconnect, ...args} = link;
    const wasLinked = isLinked(link);
    start({name: 'linkingGame', link, wasLinked}, newListeners);
    dispatch((isReconnect ? updateGameProfile : registerGame)(args));
  }

  function signIn(platformSignIn: PlatformSignIn, newListeners: LinkListeners): void {
    const {platform, nextLink, isFirstSignIn} = platformSignIn;
    const wasSignedIn = isSignedIn(store.getState(), platformSignIn);
    start({...platformSignIn, name: 'requestingPage', wasSignedIn}, newListeners);
    closeEmptyWindow = signInPage.prepare();
    const request = nextLink || isFirstSignIn ? registerPlatform : refreshPlatform;
    // If the response contains a URL, the page is already loading when this promise resolves.
    void dispatch(request({platform})).then(closeEmptyWindow);
  }

  async function showPage(url: string, platformSignIn: SignInStage): Promise<void> {
    const pageStage: LinkStage = {...platformSignIn, name: 'onPage'};
    setStage(pageStage);
    const reply = await signInPage.open(url).catch(() => undefined);
    if (stage === pageStage && reply) handleReply(reply);
    if (stage === pageStage) leavePage(platformSignIn);
  }

  function leavePage(platformSignIn: SignInStage): void {
    setStage({...platformSignIn, name: 'leftPage', leftAt: clientTimeNow()});
    dispatch(resetPlatformRegistration());
  }

  /**
   * Whether a reply can be accepted now. Any website can send a reply to the app, so replies are
   * ignored unless the player is on the sign-in page or has just left it.
   */
  function isReplyExpected(): boolean {
    if (stage.name !== 'leftPage') return stage.name === 'onPage';
    const age = clientTimeNow() - (stage.leftAt ?? 0);
    return age >= 0 && age < MAX_REPLY_AGE_MS;
  }

  function handleReply(url: string): void {
    const reply = isReplyExpected() ? parseSignInReply(url) : undefined;
    if (!reply || !('platform' in stage)) return;
    if (reply.token_type === 'steam') {
      if (stage.platform !== 'steam') return;
      setStage({...stage, name: 'sendingReply'});
      dispatch(redirectPlatform({...reply, platform: 'steam'}));
    } else if (stage.name === 'onPage') {
      signInPage.close();
      leavePage(stage);
    }
  }

  /** Only the linker that started last handles errors that name neither a game nor a platform. */
  const isUnspecificOwnError = ({error}: OperationResult) => Boolean(error) && isOwner();

  function isResultOfGameLink(result: OperationResult, {link}: GameLinkStage): boolean {
    const {game, platform} = result.entity ?? {};
    if (game) return game === link.game;
    if (platform && !isPlatformOfGame(platform, link)) return false;
    return isUnspecificOwnError(result);
  }

  function isResultOfSignIn(result: OperationResult, signInStage: SignInStage): boolean {
    const {game, platform} = result.entity ?? {};
    if (game) return false;
    return platform ? platform === signInStage.platform : isUnspecificOwnError(result);
  }

  function isPlatformOfGame(platform: string, {game, params}: GameLink): boolean {
    const {platforms} = selectGame(store.getState(), {gameId: game}) ?? {};
    return params?.platform === platform || Boolean(platforms?.includes(platform));
  }

  /** Returns the latest result if it is new and belongs to the current operation. */
  function takeNewResult(
    state: RootState,
    currentStage: GameLinkStage | SignInStage,
  ): OperationResult | undefined {
    const result = selectLatestResult(state);
    const isNew = result !== lastHandledResult;
    lastHandledResult = result;
    if (!result || !isNew) return undefined;
    const isOwnResult =
      'link' in currentStage
        ? isResultOfGameLink(result, currentStage)
        : isResultOfSignIn(result, currentStage);
    return isOwnResult ? result : undefined;
  }

  function handleStoreChange(): void {
    if (stage.name === 'idle') return;
    const state = store.getState();
    const result = takeNewResult(state, stage);
    if (result?.error) {
      setStage({name: 'idle'});
      listeners.onError?.(result.error);
    } else if ('link' in stage) {
      updateGameLink(state, stage, Boolean(result));
    } else {
      updateSignIn(state, stage, Boolean(result));
    }
  }

  function updateSignIn(state: RootState, currentStage: SignInStage, hasSucceeded: boolean): void {
    const url = selectPlatformRedirectUrl(state);
    if (hasSucceeded || (!currentStage.wasSignedIn && isSignedIn(state, currentStage))) {
      if (currentStage.nextLink) linkGame(currentStage.nextLink, listeners);
      else cancel();
    } else if (currentStage.name === 'requestingPage' && url) showPage(url, currentStage);
  }

  function updateGameLink(
    state: RootState,
    currentStage: GameLinkStage,
    hasSucceeded: boolean,
  ): void {
    const {name, link} = currentStage;
    const url = selectGameRedirect(state);
    if (hasSucceeded || (!currentStage.wasLinked && isLinked(link))) {
      cancel();
      // If the event that reports success was missed, the game's `isRegistered` field is outdated,
      // so refetch the game.
      if (!hasSucceeded) void dispatch(getGames({params: {filter: link.game}}, {forceNew: true}));
      listeners.onLinked?.();
    } else if (name === 'linkingGame' && url && listeners.onGameUrl) {
      setStage({...currentStage, name: 'awaitingResult'});
      dispatch(resetGameRegistration());
      listeners.onGameUrl(url);
    }
  }

  return {linkGame, signIn, cancel};
}
