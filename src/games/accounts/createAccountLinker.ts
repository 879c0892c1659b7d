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
 * The event with the result is missed if the connection is down. Therefore, the account is
 * refetched after each of these delays. After the last one, the spinner stops.
 */
const CHECK_DELAYS_MS = [10_000, 15_000, 20_000];

/**
 * How long a reply is accepted after the player has left the sign-in page. Android may report that
 * the page was closed before it delivers the reply.
 */
const MAX_REPLY_AGE_MS = 60_000;

export interface GameLink extends GameOperation {
  isReconnect?: boolean;
}

/** Without `nextLink` and `isFirstSignIn`, an expired sign-in is renewed. */
type PlatformSignIn = {platform: string; nextLink?: GameLink; isFirstSignIn?: boolean};

type LinkStage =
  | {name: 'idle'}
  | ({
      name: 'requestingPage' | 'onPage' | 'leftPage' | 'sendingReply';
      wasSignedIn: boolean;
      leftAt?: number;
    } & PlatformSignIn)
  /**
   * `awaitingResult` means that the player continues in the game's own app, or that another view
   * has started an operation.
   */
  | {name: 'linkingGame' | 'awaitingResult'; link: GameLink; wasLinked: boolean};

type SignInStage = Exclude<LinkStage, {name: 'idle'} | {link: GameLink}>;

export interface LinkListeners {
  onError?(error: OperationError): void;
  onLinked?(): void;
  /** Receives the URL with which the player continues in the game's own app. */
  onGameUrl?(url: string): void;
}

interface LinkStore {
  getState(): RootState;
  dispatch: ReturnType<typeof useAppDispatch>;
  subscribe(listener: () => void): () => void;
}

/**
 * The store has only one spinner and one sign-in URL, so only one linker can use them at a time.
 * For each store, this map contains a function that stops the current linker from using them.
 */
const owners = new WeakMap<LinkStore, () => void>();

const isSignedIn = (
  state: RootState,
  {platform, nextLink, isFirstSignIn}: PlatformSignIn,
): boolean =>
  nextLink || isFirstSignIn
    ? selectIsPlatformRegistered(state, platform)
    : !selectIsTokenExpiredForPlatform(state, {platform});

/**
 * Links a player's game account or platform account. The response, the end of the sign-in page, the
 * page's reply and the event with the result can arrive in any order. The operation is finished
 * when the store contains its result or the linked account.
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

  function setStage(nextStage: LinkStage): void {
    if (stage.name === 'onPage' && nextStage.name !== 'leftPage') signInPage.close();
    stage = nextStage;
    clearTimeout(checkTimer);
    if (['requestingPage', 'leftPage', 'sendingReply', 'linkingGame'].includes(nextStage.name))
      scheduleResultChecks(checkDelays);
    if (nextStage.name === 'idle') for (const stop of unsubscribers.splice(0)) stop();
  }

  function scheduleResultChecks([delay, ...nextDelays]: readonly number[]): void {
    checkTimer = setTimeout(() => {
      dispatch(resultMissed());
      if (nextDelays.length) scheduleResultChecks(nextDelays);
      else stopSpinner();
    }, delay);
  }

  const isOwner = () => owners.get(store) === yieldOwnership;

  function stopSpinner(): void {
    if (isOwner()) dispatch(resetPlatformRegistration());
  }

  /** Called when another linker starts. A requested game link continues without the spinner. */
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
    if (!isOwner()) owners.get(store)?.();
    owners.set(store, yieldOwnership);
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
    dispatch((nextLink || isFirstSignIn ? registerPlatform : refreshPlatform)({platform}));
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

  /**
   * Whether a result belongs to this linker. Errors that name neither a game nor a platform belong
   * to the linker that started last.
   */
  function isOwnResult(
    {entity, error}: OperationResult,
    currentStage: Exclude<LinkStage, {name: 'idle'}>,
  ): boolean {
    const isUnspecificError = Boolean(error) && isOwner();
    if ('link' in currentStage) {
      if (entity?.game) return entity.game === currentStage.link.game;
      return (
        isUnspecificError &&
        (!entity?.platform || isPlatformOfGame(entity.platform, currentStage.link))
      );
    }
    if (entity?.game) return false;
    return entity?.platform ? entity.platform === currentStage.platform : isUnspecificError;
  }

  function isPlatformOfGame(platform: string, {game, params}: GameLink): boolean {
    const {platforms} = selectGame(store.getState(), {gameId: game}) ?? {};
    return params?.platform === platform || Boolean(platforms?.includes(platform));
  }

  function handleStoreChange(): void {
    if (stage.name === 'idle') return;
    const state = store.getState();
    const latestResult = selectLatestResult(state);
    const newResult =
      latestResult && latestResult !== lastHandledResult && isOwnResult(latestResult, stage)
        ? latestResult
        : undefined;
    lastHandledResult = latestResult;
    if (newResult?.error) {
      setStage({name: 'idle'});
      listeners.onError?.(newResult.error);
    } else if ('link' in stage) {
      updateGameLink(state, stage, Boolean(newResult));
    } else {
      updateSignIn(state, stage, Boolean(newResult));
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
    currentStage: Extract<LinkStage, {link: GameLink}>,
    hasSucceeded: boolean,
  ): void {
    const {name, link} = currentStage;
    const url = selectGameRedirect(state);
    if (hasSucceeded || (!currentStage.wasLinked && isLinked(link))) {
      cancel();
      // Refetch the game. Its record is marked as linked only by an event, which was missed here.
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
